#pragma once

#include <string>

#include "accounts/flow/FlowEvents.h"
#include "engine/core/Object.h"
#include "engine/widgets/Button.h"

namespace accounts {

/// Tells analytics when the button beside it is pressed.
class ButtonCTA final : public engine::Component {
public:
    std::string actionName;  // empty: the object's name

private:
    void OnCreate() override {
        if (actionName.empty()) actionName = GetObject().Name();
        GetObject().Get<engine::Button>()->onClick.Add(*this,
                                                       [this] { FlowEvents::Invoke(EventKey::ButtonCTA, actionName); });
    }
};

}  // namespace accounts
