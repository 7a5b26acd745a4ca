#include "shell/loading/LoadingScreenSplash.h"

#include <gtest/gtest.h>

#include "engine/draw/Pictures.h"
#include "engine/draw/Screen.h"

namespace shell {
namespace {

TEST(LoadingScreenSplash, UsesTheOldestSplashAgain) {
    engine::Screen screen({.width = 10, .height = 10, .headless = true});
    engine::Pictures pictures("no such folder");
    engine::World world;
    world.Provide(pictures);
    engine::Object& area = world.ActiveScene().Add("area");
    auto& splash = area.Add<LoadingScreenSplash>([](LoadingScreenSplash& made) {
        made.splashSprites = {"covers/splash"};
        made.splashColors = {{}};
        made.maxImages = 2;
    });
    for (float x : {1.f, 2.f, 3.f}) splash.Splash({x, 0});
    world.Frame(1);
    ASSERT_EQ(area.Children().size(), 2u);
    EXPECT_FLOAT_EQ(area.Children()[0]->GetTransform().WorldPosition().x, 2);
    EXPECT_FLOAT_EQ(area.Children()[1]->GetTransform().WorldPosition().x, 3);
    area.SetActive(false);
    EXPECT_FALSE(area.Children()[0]->ActiveSelf());
}

}  // namespace
}  // namespace shell
