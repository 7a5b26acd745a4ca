#include "games/minigames/falling/scenes/Parts.h"

#include "engine/show/Picture.h"

namespace minigames::FallingObjects {
using namespace engine;

Object& AddPart(Object& parent, const std::string& picture, const PartOptions& options) {
    Object& part = parent.Add(picture);
    Picture& look = part.Add<Picture>();
    look.SetSprite(picture).SetOrder(options.order);
    look.touchable = false;
    Transform& place = part.GetTransform();
    place.SetPivot(options.pivot).SetPosition(options.position);
    if (options.width > 0) place.SetSize(place.Size() * (options.width / place.Size().x));
    return part;
}

Object& AddPixels(Object& parent, const std::string& name) {
    Object& pixels = parent.Add(name);
    pixels.GetTransform().SetScale(kPixel);
    return pixels;
}

}  // namespace minigames::FallingObjects
