#pragma once

#include <gtest/gtest.h>

#include <initializer_list>

#include "foundation/tests/PlayedApp.h"

namespace app {

/// Starts the app as often as the test wants, on one device or more.
class ScreenTest : public testing::Test {
protected:
    /// Ends the last run and begins a new one.
    engine::App& StartApp() {
        run_.reset();
        engine::App& app = run_.emplace(engine::AppOptions{.data = folder / device}).app;
        app.world.System<ui::Language>().Speak({});  // it has to find its own texts
        return app;
    }
    bool Await(const std::function<bool(engine::ScreenReader&)>& sight) {
        return run_->WaitUntil([&] { return sight(run_->screen); }, 40);
    }
    bool AwaitText(const std::string& words) { return run_->WaitForText(words, 40); }
    void Tap(const std::string& name) { run_->Tap(name); }
    void TapAll(std::initializer_list<const char*> names) {
        for (const char* name : names) {
            SCOPED_TRACE(name);
            Tap(name);
        }
    }
    void Wait(double seconds) { run_->Wait(seconds); }

    const engine::TemporaryFolder folder;
    std::string device = "app";

protected:
    std::optional<foundation::PlayedApp> run_;
};

}  // namespace app
