#include "shell/scenes/LoadingLook.h"

#include "engine/core/World.h"
#include "engine/show/Label.h"
#include "engine/show/Picture.h"
#include "ui/Look.h"
#include "ui/Page.h"
#include "ui/Quilly.h"

namespace shell {
using namespace engine;

LoadingLook AddLoadingLook(Object& page) {
    BuildScope building(page.GetWorld());
    ui::Backdrop(page, false);
    Object& name = page.Add("AppName");
    name.GetTransform().SetSize({1000, 200}).SetPosition({0, 420});
    Label& text = name.Add<Label>();  // a name has no translation
    text.SetText("Quillmont").SetStyle({.size = 170, .weight = 700, .align = TextAlign::Center, .wrap = false});
    text.SetColor(ui::color::ink);
    ui::AddQuilly(page, 460).GetTransform().SetPosition({0, -180});

    Object& bar = page.Add("LoadingBar");
    bar.GetTransform().SetPosition({0, -330});
    bar.Add<Picture>().SetSprite("covers/loading-track");
    Picture& fill = bar.Add("Fill").Add<Picture>();
    fill.SetSprite("covers/loading-fill").SetFill(0).SetColor(ui::color::sun);
    return {bar, fill};
}

}  // namespace shell
