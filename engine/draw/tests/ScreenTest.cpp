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
