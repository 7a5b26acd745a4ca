#pragma once

#include "engine/app/App.h"

namespace shell {

/// Holds the phone upright while its scene is there, and says whether the screen may go dark. The app has no use for it
/// yet.
class GenericApplicationSettings final : public engine::Component {
public:
    bool allowSleepMode = false;

private:
    void OnStart() override {
        engine::App& app = GetWorld().System<engine::App>();
        app.SetAwake(!allowSleepMode);
        app.Turn(engine::Orientation::Portrait);
    }
};

}  // namespace shell
