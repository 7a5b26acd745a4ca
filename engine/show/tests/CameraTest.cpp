#include "engine/show/Camera.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"

namespace engine {
namespace {

TEST(CameraTest, AlwaysShowsItsPartOfTheWorld) {
    World world;
    Camera& camera = world.ActiveScene().Add("Camera").Add<Camera>();
    struct Case {
        float width, height;
        Vec2 screen, upperRightCorner;  // of what is seen
    };
    for (const auto& [width, height, screen, corner] : std::vector<Case>{
             {0, 10, {400, 200}, {10, 5}},
             {0, 10, {100, 200}, {2.5f, 5}},
             {16, 10, {400, 200}, {10, 5}},
             {16, 10, {100, 200}, {8, 16}},
         }) {
        camera.width = width;
        camera.height = height;
        EXPECT_NEAR(Distance(camera.ToWorld(screen, screen), corner), 0, 1e-4) << width << " on " << screen.x;
    }
}

}  // namespace
}  // namespace engine
