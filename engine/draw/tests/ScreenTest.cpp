#include "engine/draw/Screen.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/math/Geometry.h"

namespace engine {
namespace {

/// Chooses SDL's way to a window for one test.
class ScreenTest : public testing::Test {
protected:
    void UseDriver(const char* name) { SDL_SetHint(SDL_HINT_VIDEODRIVER, name); }
    void TearDown() override { SDL_ResetHint(SDL_HINT_VIDEODRIVER); }
};

TEST_F(ScreenTest, ShowsAndKeepsItsPicture) {
    UseDriver("offscreen");
    for (const bool headless : {true, false}) {
        Screen screen({.width = 40, .height = 30, .headless = headless, .title = "Test"});
        EXPECT_EQ(screen.Window() == nullptr, headless);
        screen.Resize(50, 20);
        screen.Clear(Color::Hex(0x336699));
        screen.Present();
        const Image picture = screen.Read();
        ASSERT_EQ(picture.width, 50);
        ASSERT_EQ(picture.height, 20);
        EXPECT_EQ(picture.At(49, 19)[0], 0x33);
        EXPECT_EQ(picture.At(0, 0)[2], 0x99);
    }
}

TEST_F(ScreenTest, HasTheShapeOfAPhoneOrTabletInAnyWindow) {
    UseDriver("offscreen");
    const struct {
        Vec2 window, screen, lowerLeft;  // the last one in the window
    } cases[] = {
        {{300, 500}, {300, 500}, {0, 0}},    {{450, 500}, {300, 400}, {37, 0}}, {{900, 500}, {300, 400}, {262, 0}},
        {{200, 1000}, {300, 667}, {0, 277}}, {{600, 1000}, {300, 500}, {0, 0}},
    };
    Screen screen({.width = 300, .height = 500, .title = "Test"});
    for (const auto& [window, size, lowerLeft] : cases) {
        SCOPED_TRACE(testing::Message() << window.x << " by " << window.y);
        SDL_SetWindowSize(screen.Window(), int(window.x), int(window.y));
        screen.FollowWindow();
        EXPECT_EQ((Vec2{float(screen.Width()), float(screen.Height())}), size);
        const Vec2 fraction{lowerLeft.x / window.x, lowerLeft.y / window.y};
        EXPECT_LT(Distance(screen.PlaceInWindow(fraction), {0, 0}), 0.1f);
        EXPECT_LT(Distance(screen.PlaceInWindow(Vec2{1, 1} - fraction), size), 2);
        screen.Clear({});
        screen.Present();
    }
}

TEST_F(ScreenTest, SaysThatThereIsNoDisplay) {
    UseDriver("none such");
    try {
        Screen screen({});
        FAIL() << "a window nobody can see";
    } catch (const std::runtime_error& error) {
        EXPECT_EQ(std::string(error.what()).find("There is no display"), 0u) << error.what();
    }
}

}  // namespace
}  // namespace engine
