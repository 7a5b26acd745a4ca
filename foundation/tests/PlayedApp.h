#pragma once

#include <algorithm>
#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/app/App.h"
#include "engine/app/ChildsFinger.h"
#include "engine/app/ScreenReader.h"
#include "engine/data/tests/TemporaryFolder.h"
#include "engine/sound/SoundMixer.h"
#include "engine/touch/Touches.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/settings/GlobalSettings.h"

namespace foundation {

/// An app without a window that a test looks at and taps as a person does. Time is stepped, not waited for:
///
///     PlayedApp played;
///     played.app.world.Build("Hello", BuildHello);
///     played.Tap("Wave");
///     EXPECT_TRUE(played.WaitForText("Hello!"));
///
/// Each runs on a device of its own. Two that get the same folder are two runs on one device.
class PlayedApp {
public:
    explicit PlayedApp(engine::AppOptions options = {}) : app(Complete(std::move(options))) {}

    void Wait(double seconds) {
        WaitUntil([] { return false; }, seconds);
    }
    /// False when it hasn't come true after so many seconds.
    bool WaitUntil(const std::function<bool()>& condition, double seconds = 70) {
        const double end = app.world.clock.realNow + seconds - 0.001;
        while (!condition()) {
            if (app.world.clock.realNow >= end) return false;
            app.Step();
        }
        return true;
    }
    /// Until something of this name is seen.
    bool WaitFor(const std::string& name, double seconds = 70) {
        return WaitUntil([&] { return screen.Sees(name); }, seconds);
    }
    bool WaitForText(const std::string& words, double seconds = 70) {
        return WaitUntil([&] { return screen.Reads(words); }, seconds);
    }
    /// Taps on it as soon as it rests where a finger can press it. Throws std::runtime_error when it never does. The
    /// same name again is another tap, and no double tap.
    void Tap(const std::string& name) {
        if (name == tapped_) WaitUntil([this] { return app.world.clock.realNow > tappedAt_ + engine::kUnseen; });
        WaitForRest(name);
        Do(finger_.On(name));
        tapped_ = name;
        tappedAt_ = app.world.clock.realNow;
    }
    void TapAt(engine::Vec2 point) { Do(finger_.At(point)); }
    /// Whether nothing is heard in the next second of sound, which has a time of its own.
    bool IsSilent() {
        std::vector<engine::SoundFrame> second(engine::SoundMixer::rate);
        app.world.System<engine::SoundMixer>().Render(second);
        return std::ranges::all_of(second, [](const auto& frame) { return frame.left == 0 && frame.right == 0; });
    }

private:
    engine::AppOptions Complete(engine::AppOptions options) {
        GlobalSettings::Current() = {};
        AppEventSystem::Reset();
        options.name = "quillmont";
        options.headless = true;
        if (!options.data) options.data = folder_.emplace();
        return options;
    }
    void Do(const engine::ChildsFinger::Tap& tap) {
        touches.Press(0, tap.down);
        app.Step();
        touches.Release(0, tap.up);
        app.Step();
    }
    /// What beckons, as by pulsing, rests as long as its middle does.
    void WaitForRest(const std::string& name) {
        constexpr int kFramesOfRest = 6;
        std::string why = "@" + name + " never rests";
        engine::Vec2 place;
        int rested = 0;
        const auto rests = [&] {
            try {
                const engine::Vec2 now = screen.Pressable(name);
                rested = engine::Distance(now, place) < 0.1f ? rested + 1 : 0;
                place = now;
            } catch (const std::runtime_error& error) {
                why = error.what();
                rested = 0;
            }
            return rested == kFramesOfRest;
        };
        if (!WaitUntil(rests)) throw std::runtime_error("Nobody can tap: " + why);
    }

    std::optional<engine::TemporaryFolder> folder_;
    std::string tapped_;  // the last one
    double tappedAt_ = 0;

public:
    engine::App app;
    engine::ScreenReader screen{app.world};
    engine::Touches& touches = app.world.System<engine::Touches>();

private:
    engine::ChildsFinger& finger_ = app.world.System<engine::ChildsFinger>();
};

}  // namespace foundation
