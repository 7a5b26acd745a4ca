#include "engine/draw/LentDriver.h"

#include <GLES3/gl3.h>

namespace engine {
namespace {

void ResetFragments() {
    for (const GLenum test : {GL_BLEND, GL_CULL_FACE, GL_DEPTH_TEST, GL_POLYGON_OFFSET_FILL, GL_RASTERIZER_DISCARD,
                              GL_SAMPLE_ALPHA_TO_COVERAGE, GL_SAMPLE_COVERAGE, GL_SCISSOR_TEST, GL_STENCIL_TEST})
        glDisable(test);
    glBlendEquation(GL_FUNC_ADD);
    glBlendFunc(GL_ONE, GL_ZERO);
    glColorMask(true, true, true, true);
    glDepthFunc(GL_LESS);
    glDepthMask(true);
    glDepthRangef(0, 1);
    glClearDepthf(1);
    glStencilFunc(GL_ALWAYS, 0, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
    glStencilMask(0xff);
    glClearStencil(0);
    glFrontFace(GL_CCW);
    glCullFace(GL_BACK);
}

void ResetSources() {
    glUseProgram(0);
    glBindVertexArray(0);
    glDisable(GL_PRIMITIVE_RESTART_FIXED_INDEX);
    for (const GLenum buffer : {GL_ARRAY_BUFFER, GL_PIXEL_UNPACK_BUFFER, GL_PIXEL_PACK_BUFFER}) glBindBuffer(buffer, 0);
    for (const GLenum skipped : {GL_UNPACK_ROW_LENGTH, GL_UNPACK_SKIP_ROWS, GL_UNPACK_SKIP_PIXELS, GL_PACK_ROW_LENGTH,
                                 GL_PACK_SKIP_ROWS, GL_PACK_SKIP_PIXELS})
        glPixelStorei(skipped, 0);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    glPixelStorei(GL_PACK_ALIGNMENT, 4);
    GLint units = 0;
    glGetIntegerv(GL_MAX_TEXTURE_IMAGE_UNITS, &units);
    for (GLint unit = 0; unit < units; ++unit) glBindSampler(GLuint(unit), 0);
    glActiveTexture(GL_TEXTURE0);
}

void Reset() {
    ResetFragments();
    ResetSources();
}

}  // namespace

LentDriver::LentDriver() {
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &framebuffer_);
    Reset();
}

LentDriver::~LentDriver() {
    Reset();
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(framebuffer_));
}

}  // namespace engine
