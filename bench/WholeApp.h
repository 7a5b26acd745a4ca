#pragma once

#include <memory>
#include <optional>

#include "app/CommandLine.h"
#include "app/FamilyServer.h"
#include "engine/sound/PlayedMicrophones.h"

namespace bench {

/// The sides of a display on which the driver has little to do.
constexpr int kSmall = 480;

/// The app in a window, as its user starts it, with the families of the tests on its server. Its sound goes nowhere.
struct WholeApp {
    explicit WholeApp(const app::CommandLine& line);

    /// The next frame comes sooner than for a person, but not before other threads have had time to load something.
    void StepSoon();

    engine::App app;
    std::optional<engine::PlayedMicrophones> microphones;
    app::FamilyServer server;
};

}  // namespace bench
