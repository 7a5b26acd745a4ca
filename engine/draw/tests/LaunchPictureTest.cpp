#include "engine/draw/LaunchPicture.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>

#include "engine/data/tests/TemporaryFolder.h"
#include "engine/draw/AtlasFile.h"

namespace engine {
namespace {

class LaunchPictureTest : public testing::Test {
protected:
    LaunchPictureTest() {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
        SDL_InitSubSystem(SDL_INIT_VIDEO);
    }
    ~LaunchPictureTest() override {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    }

    /// The colour in the middle of a window of this size.
    static Uint32 ShownIn(int width, int height, const std::filesystem::path& file) {
        SDL_Window* window = SDL_CreateWindow("Test", 0, 0, width, height, 0);
        SDL_Surface* surface = SDL_GetWindowSurface(window);
        SDL_FillRect(surface, nullptr, 0);
        LaunchPicture(file).ShowIn(window);
        const auto* row = static_cast<const Uint8*>(surface->pixels) + height / 2 * surface->pitch;
        const Uint32 color = reinterpret_cast<const Uint32*>(row)[width / 2] & 0xffffff;
        SDL_DestroyWindow(window);
        return color;
    }

    const TemporaryFolder folder;
};

TEST_F(LaunchPictureTest, FillsWindowsOfItsShape) {
    AtlasFile atlas{Image(90, 160), {{"launch", {0, 0, 90, 160}}}};
    for (int i = 0; i < 90 * 160; ++i) std::copy_n("\x33\x66\x99\xff", 4, &atlas.page.pixels[std::size_t(i) * 4]);
    const auto bytes = atlas.Write();
    std::ofstream(folder / "launch.atlas", std::ios::binary)
        .write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));

    EXPECT_EQ(ShownIn(90, 160, folder / "launch.atlas"), 0x336699);
    EXPECT_EQ(ShownIn(46, 81, folder / "launch.atlas"), 0x336699) << "whole pixels change the shape a little";
    EXPECT_EQ(ShownIn(90, 200, folder / "launch.atlas"), 0);
    EXPECT_EQ(ShownIn(160, 90, folder / "launch.atlas"), 0);
    EXPECT_EQ(ShownIn(90, 160, folder / "missing.atlas"), 0);
}

}  // namespace
}  // namespace engine
