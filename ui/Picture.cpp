#include "ui/Picture.h"

#include "engine/core/World.h"

namespace ui {
using namespace engine;

engine::Picture& Picture(Object& parent, const std::string& picture, const PictureOptions& options) {
    BuildScope building(parent.GetWorld());
    const bool named = !options.name.empty() || picture.empty();
    Object& object = parent.Add(named ? options.name : picture.substr(picture.find('/') + 1));
    Transform& place = object.GetTransform();
    place.SetAnchor(options.anchor).SetPivot(options.pivot).SetPosition(options.position).SetSize(options.box);
    engine::Picture& look = object.Add<engine::Picture>();
    look.touchable = false;
    look.SetOrder(options.order);
    look.SetColor(options.color);
    if (options.box != Vec2{}) look.SetMode(engine::Picture::Mode::Whole);
    if (!picture.empty()) look.SetSprite(picture);
    if (options.width > 0) place.SetSize(place.Size() * (options.width / place.Size().x));
    return look;
}

engine::Picture& FullPicture(Object& parent, const std::string& picture, const std::string& name) {
    engine::Picture& look = Picture(parent, picture, {.name = name});
    look.SetMode(engine::Picture::Mode::Cover).GetTransform().Stretch();
    return look;
}

}  // namespace ui
