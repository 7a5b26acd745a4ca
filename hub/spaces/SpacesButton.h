#pragma once

#include "engine/core/Component.h"
#include "engine/core/Signal.h"
#include "engine/touch/Handlers.h"
#include "hub/world/ISpacesClickable.h"

namespace hub {

/// A thing in a room that answers at once when it is touched.
class SpacesButton final : public engine::Component, public engine::PressHandler, public ISpacesClickable {
public:
    engine::SceneSignal<> onClick;

    void SetState(bool active) override { isActive_ = active; }

private:
    void OnPress(const engine::Touch&) override {
        if (isActive_) onClick.Raise();
    }

    bool isActive_ = true;
};

}  // namespace hub
