#pragma once

#include "engine/core/Component.h"
#include "engine/core/Signal.h"

namespace kivo {

/// Tells the SDK what becomes of the app. Lives on when scenes go. Its world must be that of an engine::App.
class AppLifecycleManager final : public engine::Component {
public:
    engine::Signal<bool> OnPaused;           ///< and false when it goes on
    engine::Signal<bool> OnFocused;          ///< whether the user looks at it
    engine::Signal<bool> OnPlayModeChanged;  ///< never on a device
    engine::Signal<> OnSceneLoaded;
    engine::Signal<> OnQuit;

private:
    void OnCreate() override;
    void Rest();

    bool isPausing_ = false;  // a rest that comes now is no end
    bool hasQuit_ = false;    // the app rests once more when it goes
};

}  // namespace kivo
