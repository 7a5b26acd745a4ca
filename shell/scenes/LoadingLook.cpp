#include "shell/scenes/LoadingLook.h"

#include "engine/core/World.h"
#include "engine/show/Picture.h"
#include "ui/Page.h"
#include "ui/Palette.h"
#include "ui/Picture.h"
#include "ui/Quilly.h"

namespace shell {
using namespace engine;

LoadingBar AddLoadingBar(Object& parent, Vec2 position, Vec2 anchor) {
    BuildScope building(parent.GetWorld());
    Object& bar =
        ui::Picture(parent, "covers/loading-track", {.name = "LoadingBar", .position = position, .anchor = anchor})
            .GetObject();
    Picture& fill = ui::Picture(bar, "covers/loading-fill", {.name = "Fill", .color = ui::color::sun});
    fill.SetFill(0).mirrorsWithReading = true;
    return {bar, fill};
}

LoadingBar AddLoadingLook(Object& page) {
    BuildScope building(page.GetWorld());
    ui::Backdrop(page, false);
    ui::Picture(page, "covers/logo", {.name = "AppName", .position = {0, 420}});
    ui::AddQuilly(page, 700).GetTransform().SetPosition({0, -545});
    return AddLoadingBar(page, {0, -790});
}

}  // namespace shell
