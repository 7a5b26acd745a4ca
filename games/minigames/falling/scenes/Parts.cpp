#include "games/minigames/falling/scenes/Parts.h"

#include "ui/Picture.h"

namespace minigames::FallingObjects {
using namespace engine;

Object& AddPart(Object& parent, const std::string& picture, const PartOptions& options) {
    return ui::Picture(parent, picture,
                       {.name = picture,
                        .position = options.position,
                        .pivot = options.pivot,
                        .width = options.width,
                        .order = options.order});
}

Object& AddPixels(Object& parent, const std::string& name) {
    Object& pixels = parent.Add(name);
    pixels.GetTransform().SetScale(kPixel);
    return pixels;
}

}  // namespace minigames::FallingObjects
