#include "engine/draw/Driver.h"

#include <GLES3/gl3.h>

#include <string_view>

namespace engine {

bool IsSoftwareDriver() {
    const std::string_view name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    return name.find("pipe") != std::string_view::npos;  // llvmpipe, softpipe
}

void LimitDrawingTo(const Rect& pixels) {
    glEnable(GL_SCISSOR_TEST);
    glScissor(int(pixels.x), int(pixels.y), int(pixels.width), int(pixels.height));
}

}  // namespace engine
