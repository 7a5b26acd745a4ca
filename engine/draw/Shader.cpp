#include "engine/draw/Shader.h"

#include <GLES3/gl3.h>

#include <array>
#include <stdexcept>

namespace engine {
namespace {

void Attach(GLuint program, GLenum kind, const std::string& source) {
    const GLuint shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    GLint compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    std::array<char, 1024> problem{};
    if (!compiled) glGetShaderInfoLog(shader, GLsizei(problem.size()), nullptr, problem.data());
    glDeleteShader(shader);
    if (!compiled) throw std::runtime_error(std::string("The graphics driver refused a shader: ") + problem.data());
}

}  // namespace

Shader::Shader(const std::string& vertexSource, const std::string& fragmentSource) : name_(glCreateProgram()) {
    Attach(name_, GL_VERTEX_SHADER, vertexSource);
    Attach(name_, GL_FRAGMENT_SHADER, fragmentSource);
    glLinkProgram(name_);
    GLint linked = 0;
    glGetProgramiv(name_, GL_LINK_STATUS, &linked);
    if (!linked) throw std::runtime_error("The graphics driver could not link a shader.");
}

Shader::~Shader() { glDeleteProgram(name_); }

void Shader::Use() const { glUseProgram(name_); }
int Shader::Uniform(const char* name) const { return glGetUniformLocation(name_, name); }

}  // namespace engine
