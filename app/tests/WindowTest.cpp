#include <SDL.h>

#include <thread>

#include "app/tests/ScreenTest.h"
#include "engine/app/WindowEvents.h"
#include "engine/draw/Driver.h"
#include "engine/show/Canvas.h"
#include "engine/show/Picture.h"
#include "engine/widgets/Button.h"

namespace app {
namespace {

using engine::Vec2;

/// A real window, though on a display that nobody sees.
class WindowTest : public ScreenTest {
protected:
    WindowTest() { SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen"); }
    ~WindowTest() override { SDL_ResetHint(SDL_HINT_VIDEODRIVER); }

    /// Counts from the window's upper left corner.
    static void Click(engine::App& app, int x, int y) {
        for (const Uint32 type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) {
            SDL_Event event{.type = type};
            event.button.button = SDL_BUTTON_LEFT;
            event.button.x = x;
            event.button.y = y;
            SDL_PushEvent(&event);
        }
        engine::HandleWindowEvents(app);
    }
};

TEST_F(WindowTest, TouchesHitWhenTheWindowIsMadeWideAndNarrow) {
    engine::App app({.name = "quillmont", .mute = true, .data = folder / "app"});
    int clicks = 0;
    app.world.Build("Corner", [&](engine::Scene& scene) {
        engine::Object& page = scene.Add("Page");
        page.Add<engine::Canvas>();
        engine::Object& corner = page.Add("Corner");
        corner.GetTransform().SetAnchor({0, 0}).SetPivot({0, 0}).SetSize({200, 200});
        corner.Add<engine::Picture>();
        corner.Add<engine::Button>().onClick.Bind([&] { ++clicks; });
    });
    const struct {
        Vec2 window;
        int left, low;  // the corner of the picture in it
    } cases[] = {{{1600, 800}, 500, 800}, {{300, 900}, 0, 783}, {{450, 800}, 0, 800}};
    for (const auto& [window, left, low] : cases) {
        SCOPED_TRACE(testing::Message() << window.x << " by " << window.y);
        SDL_SetWindowSize(app.screen.Window(), int(window.x), int(window.y));
        engine::HandleWindowEvents(app);
        app.Step();
        clicks = 0;
        Click(app, left + 5, low - 5);
        EXPECT_EQ(clicks, 1);
        if (left > 0) Click(app, left - 5, low - 5);
        if (low < int(window.y)) Click(app, left + 5, low + 5);
        EXPECT_EQ(clicks, 1) << "the bar beside it was touched";
    }
}

TEST_F(WindowTest, APictureToKeepLeavesTheNextFrameWhole) {
    engine::App app({.name = "quillmont", .mute = true, .data = folder / "app"});
    SDL_SetWindowSize(app.screen.Window(), 270, 480);
    engine::HandleWindowEvents(app);
    app.world.Build("Sky", [](engine::Scene& scene) {
        engine::Object& page = scene.Add("Page");
        page.Add<engine::Canvas>();
        engine::Object& sky = page.Add("Sky");
        sky.GetTransform().Stretch();
        sky.Add<engine::Picture>();
    });
    app.Step();
    app.Draw();
    EXPECT_EQ(app.screen.PixelWidth(), app.screen.Width());
    app.world.FindObject("Sky")->Get<engine::Picture>()->SetColor({1, 0, 0, 1});
    app.Step();  // copies only what the small window has room for
    EXPECT_EQ(app.screen.PixelWidth(), 270);
}

TEST_F(WindowTest, WhereTheProcessorDrawsWhatMovesIsCoarseAndSharpAtRest) {
    engine::App app({.name = "quillmont", .height = 1080, .mute = true, .data = folder / "app"});
    if (!engine::IsSoftwareDriver()) GTEST_SKIP() << "This machine has a graphics card.";
    SDL_SetWindowSize(app.screen.Window(), 1001, 1001);
    engine::HandleWindowEvents(app);
    std::vector<engine::Picture*> layers(60);  // too many to be drawn in time
    app.world.Build("Sky", [&](engine::Scene& scene) {
        engine::Object& page = scene.Add("Page");
        page.Add<engine::Canvas>();
        for (engine::Picture*& layer : layers) {
            engine::Object& sky = page.Add("Sky");
            sky.GetTransform().Stretch();
            layer = &sky.Add<engine::Picture>();
        }
        engine::Object& corner = page.Add("Corner");
        corner.GetTransform().SetAnchor({0, 0}).SetPivot({0, 0}).SetSize({200, 200});
        corner.Add<engine::Picture>().SetColor({0, 0, 1, 1});
    });
    const auto expectPicture = [&](int pixels) {
        EXPECT_EQ(app.screen.PixelWidth(), pixels);
        const SDL_Surface& window = *SDL_GetWindowSurface(app.screen.Window());
        const auto blueAt = [&](int x, int y) { return static_cast<Uint8*>(window.pixels)[y * window.pitch + x * 4]; };
        EXPECT_EQ(blueAt(0, 1000), 255);
        EXPECT_EQ(blueAt(100, 900), 255);
        EXPECT_EQ(blueAt(250, 900), 0);
        EXPECT_EQ(blueAt(1000, 0), 0);
    };
    for (const float alpha : {0.5f, 0.6f, 0.5f, 0.6f}) {
        for (engine::Picture* layer : layers) layer->SetColor({1, 0, 0, alpha});
        app.Step();
    }
    expectPicture(501);
    std::this_thread::sleep_for(std::chrono::milliseconds(250));
    app.Step();
    expectPicture(1001);
}

}  // namespace
}  // namespace app
