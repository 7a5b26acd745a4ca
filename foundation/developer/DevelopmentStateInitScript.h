#pragma once

#include "engine/core/Component.h"
#include "engine/touch/Handlers.h"

namespace engine {
class Label;
}

namespace foundation {

/// A hidden switch on a small text: the eleventh tap makes this a developer's device, for good. A dot says that it is
/// one.
class DevelopmentStateInitScript final : public engine::Component, public engine::ClickHandler {
public:
    engine::Ref<engine::Label> text;

    void CheckIfDev();

private:
    void OnStart() override;
    void OnClick(const engine::Touch&) override { CheckIfDev(); }
    void ShowThatItIs();

    int tapsLeft_ = 10;  // before the one that counts
    bool isDev_ = false;
};

/// The app's version in the corner of a page, with the switch on it.
void AddVersion(engine::Object& page);

}  // namespace foundation
