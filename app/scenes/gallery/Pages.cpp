#include "app/scenes/gallery/Pages.h"

#include "engine/core/World.h"
#include "engine/show/Picture.h"
#include "ui/Panels.h"

namespace app {
using namespace engine;

Object& AddHalf(Object& page, const std::string& name) {
    Object& half = page.Add(name);
    half.GetTransform().SetSize(kHalf);
    return half;
}

Column& AddCard(Object& page, const std::string& name) {
    Column& card = ui::Card(page, name, kHalf.x);
    card.spacing = 30;
    return card;
}

Object& AddPicture(Object& parent, const std::string& picture, float size) {
    Object& object = parent.Add(picture.substr(picture.find('/') + 1));
    object.GetTransform().SetSize({size, size});
    object.Add<Picture>().SetMode(Picture::Mode::Whole).SetSprite(picture);
    return object;
}

}  // namespace app
