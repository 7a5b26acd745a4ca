#pragma once

#include "engine/core/World.h"
#include "engine/touch/Keys.h"
#include "engine/widgets/Button.h"
#include "foundation/helpers/Extensions.h"

namespace accounts {

/// Lets keys press the buttons of the popup beside it: Escape, a phone's own way back, the one that leaves, and Return
/// the one that goes on.
class PopupKeys final : public engine::Component {
public:
    engine::Ref<engine::Button> leave, goOn;

private:
    void OnCreate() override {
        GetWorld().System<engine::Keys>().pressed.Add(*this, [this](engine::Key key) {
            if (!ActiveAndEnabled()) return;
            if (key == engine::Key::Escape && leave) leave->Click();
            // In the next frame: a field that it selects would take the same press as its end.
            if (key == engine::Key::Return && goOn)
                foundation::Extensions::DelayByFrame(*this, [this] { goOn->Click(); });
        });
    }
};

}  // namespace accounts
