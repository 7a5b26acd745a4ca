#include "ui/scenes/Gallery.h"

#include "engine/core/World.h"
#include "engine/show/Canvas.h"
#include "engine/show/Label.h"
#include "engine/show/Picture.h"

namespace ui {
using namespace engine;

void BuildGallery(Scene& scene) {
    Object& page = scene.Add("Gallery");
    page.Add<Canvas>();
    Object& sky = page.Add("Sky");
    sky.GetTransform().Stretch();
    sky.Add<Picture>().SetSprite("backdrop/sky");
    Object& bird = page.Add("Quilly");
    bird.Add<Picture>().SetSprite("quilly/whole");
    Object& text = page.Add("Hello");
    text.GetTransform().SetSize({900, 200}).SetPosition({0, 400});
    text.Add<Label>().SetText("Hello, <b>little friend</b>! שלום 🐵").SetStyle({.size = 80, .align = TextAlign::Center});
}

}  // namespace ui
