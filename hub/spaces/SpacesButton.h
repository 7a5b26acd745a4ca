#pragma once

#include "engine/core/Component.h"
#include "engine/core/Signal.h"
#include "engine/touch/Handlers.h"
#include "hub/world/ISpacesClickable.h"

namespace hub {

/// A thing in a room that answers a tap. A finger that comes down on it may also lead the way.
class SpacesButton final : public engine::Component, public engine::ClickHandler, public ISpacesClickable {
public:
    engine::SceneSignal<> onClick;

    void SetState(bool active) override { isActive_ = active; }

private:
    void OnClick(const engine::Touch&) override {
        if (isActive_) onClick.Raise();
    }

    bool isActive_ = true;
};

}  // namespace hub
