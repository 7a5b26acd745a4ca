#pragma once

#include <gtest/gtest.h>

#include "foundation/tests/PlayedApp.h"

namespace app {

/// Starts the app on one device as often as the test wants.
class ScreenTest : public testing::Test {
protected:
    /// Ends the last run and begins a new one.
    engine::App& StartApp() {
        run_.reset();
        return run_.emplace(engine::AppOptions{.data = folder / "app"}).app;
    }
    bool Await(const std::function<bool(engine::ScreenReader&)>& sight) {
        return run_->WaitUntil([&] { return sight(run_->screen); }, 40);
    }
    bool AwaitText(const std::string& words) { return run_->WaitForText(words, 40); }
    void Tap(const std::string& name) { run_->Tap(name); }

    const engine::TemporaryFolder folder;

private:
    std::optional<foundation::PlayedApp> run_;
};

}  // namespace app
