#pragma once

#include "engine/core/Component.h"
#include "engine/core/Signal.h"
#include "engine/touch/Handlers.h"

namespace engine {

/// On or off, changed by a tap. The second half of a double tap doesn't change it back.
class Toggle final : public Component, public ClickHandler {
public:
    SceneSignal<bool> onChange;  // by a person, or by code that doesn't do it silently
    Signal<bool> onShow;         // for its look: whenever the value differs
    bool interactable = true;

    void Set(bool on);
    void SetSilently(bool on);
    bool On() const { return on_; }

private:
    void OnClick(const Touch& touch) override {
        if (interactable && !touch.again) Set(!on_);
    }

    bool on_ = false;
};

}  // namespace engine
