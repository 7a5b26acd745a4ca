#pragma once

#include <functional>
#include <string>

#include "backend/account/Destination.h"
#include "engine/core/Component.h"
#include "engine/core/Signal.h"

namespace backend {

/// When a notification has opened the app and the parent is signed in already, takes the child straight to the place
/// that the notification is about.
class AutologinRouter final : public engine::Component {
public:
    // Known before there is a router. The last player outlives it, too.
    static inline bool Active = false;     // the parent didn't have to log in
    static inline std::string LastPlayer;  // the uuid of the child who was chosen last
    static inline std::string LastRoute;   // the notification's name for the place; empty without one

    std::function<Destination(const std::string& route)> DecipherRoute;

    /// The child's uuid, and where it wants to go.
    engine::Signal<const std::string&, Destination> OnAutologinEnterDestination;

    /// False when there is nowhere to go.
    bool Init();

private:
    void OnDestroy() override;
};

}  // namespace backend
