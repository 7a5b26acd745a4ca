#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "engine/app/App.h"
#include "engine/app/ScreenReader.h"

namespace app {

/// Runs the app on a device of its own, looks at the screen and taps on it.
class ScreenTest : public testing::Test {
protected:
    ~ScreenTest() override;

    /// Ends the last run and begins a new one on the same device.
    engine::App& StartApp();
    /// False when it hasn't come after a long time.
    bool Await(const std::function<bool(engine::ScreenReader&)>& sight);
    bool AwaitText(const std::string& words);
    void Tap(const std::string& name);

    const std::filesystem::path folder = MakeFolder();

private:
    static std::filesystem::path MakeFolder();

    std::unique_ptr<engine::App> run_;
};

}  // namespace app
