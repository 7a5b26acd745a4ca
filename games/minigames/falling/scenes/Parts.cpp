#include "games/minigames/falling/scenes/Parts.h"

namespace minigames::FallingObjects {
using namespace engine;

Object& AddPixels(Object& parent, const std::string& name) {
    Object& pixels = parent.Add(name);
    pixels.GetTransform().SetScale(kPixel);
    return pixels;
}

}  // namespace minigames::FallingObjects
