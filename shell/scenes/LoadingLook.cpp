#include "shell/scenes/LoadingLook.h"

#include "engine/core/World.h"
#include "engine/show/Picture.h"
#include "ui/Page.h"
#include "ui/Palette.h"
#include "ui/Picture.h"
#include "ui/Quilly.h"

namespace shell {
using namespace engine;

LoadingLook AddLoadingLook(Object& page) {
    BuildScope building(page.GetWorld());
    ui::Backdrop(page, false);
    ui::Picture(page, "covers/logo", {.name = "AppName", .position = {0, 420}});
    ui::AddQuilly(page, 700).GetTransform().SetPosition({0, -545});

    Object& bar = page.Add("LoadingBar");
    bar.GetTransform().SetPosition({0, -790});
    bar.Add<Picture>().SetSprite("covers/loading-track");
    Picture& fill = bar.Add("Fill").Add<Picture>();
    fill.SetSprite("covers/loading-fill").SetFill(0).SetColor(ui::color::sun);
    fill.mirrorsWithReading = true;
    return {bar, fill};
}

}  // namespace shell
