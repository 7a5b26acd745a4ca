#pragma once

#include <memory>

namespace engine {

class Shader;

/// The driver's program for the corners of a ShapeRenderer. `main` is the last part of its source: it sets `result`,
/// and has `tint` and, from Sample(), the colour of the picture.
std::unique_ptr<Shader> MakeShapeShader(const char* main);

}  // namespace engine
