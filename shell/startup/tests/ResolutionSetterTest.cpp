#include "shell/startup/ResolutionSetter.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/show/Camera.h"
#include "engine/show/Stage.h"
#include "foundation/settings/GlobalSettings.h"

namespace shell {
namespace {

using engine::Rect, engine::Vec2;

TEST(ResolutionSetter, PutsBarsOnTabletsOnly) {
    foundation::GlobalSettings::Current() = {};
    foundation::GlobalSettings::Current().showTabletsResolutionFix = true;
    const struct {
        const char* device;
        Vec2 screen;
        float dpi;
        Rect view;
    } devices[]{{"tablet", {1536, 2048}, 264, {0, 0.125f, 1, 0.75f}},
                {"phone", {1080, 2400}, 400, {0, 0, 1, 1}},
                {"of unknown size", {1536, 2048}, 0, {0, 0, 1, 1}}};
    for (const auto& device : devices) {
        engine::World world;
        world.System<engine::Stage>().SetScreen(device.screen);
        world.System<engine::Stage>().SetDpi(device.dpi);
        engine::Object& object = world.ActiveScene().Add("camera");
        const engine::Camera& camera = object.Add<engine::Camera>();
        object.Add<ResolutionSetter>();
        world.Frame(0.02);
        EXPECT_NEAR(camera.view.y, device.view.y, 1e-5) << device.device;
        EXPECT_NEAR(camera.view.height, device.view.height, 1e-5) << device.device;
    }
}

}  // namespace
}  // namespace shell
