#pragma once

#include "engine/core/Component.h"
#include "engine/touch/Handlers.h"

namespace engine {
class Label;
}

namespace shell {

/// A hidden switch: after fifteen taps, accounts that are registered from then on are testers'. The last ten are
/// counted down.
class TestingUserEnable final : public engine::Component, public engine::ClickHandler {
public:
    engine::Ref<engine::Label> text;

private:
    void OnClick(const engine::Touch&) override;
    void EnableTestingUser();

    int timesPressed_ = 0;
};

/// In the upper corner of a page where reading ends. It can't be seen before somebody taps it.
void AddTesterSwitch(engine::Object& page);

}  // namespace shell
