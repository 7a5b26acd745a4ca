#include "engine/draw/Driver.h"

#include <GLES3/gl3.h>

#include <unistd.h>

#include <algorithm>
#include <string_view>

namespace engine {

bool HasGraphicsCard() {
    constexpr const char* kDevices[] = {"/dev/dri", "/dev/nvidiactl", "/dev/dxg", "/dev/mali0"};
    return std::ranges::any_of(kDevices, [](const char* device) { return access(device, F_OK) == 0; });
}

bool IsSoftwareDriver() {
    const std::string_view name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    return name.find("pipe") != std::string_view::npos;  // llvmpipe, softpipe
}

void LimitDrawingTo(const Rect& pixels) {
    glEnable(GL_SCISSOR_TEST);
    glScissor(int(pixels.x), int(pixels.y), int(pixels.width), int(pixels.height));
}

}  // namespace engine
