#pragma once

#include "engine/core/Component.h"
#include "engine/show/Label.h"
#include "engine/widgets/Button.h"
#include "ui/Popup.h"

namespace tilematch {

/// Tells when the next life comes, and closes by itself when it is there. Whoever has the coins needn't wait.
class AddLivesPanel final : public engine::Component {
public:
    static constexpr char kTypeName[] = "tilematch::AddLivesPanel";

    engine::Ref<ui::Popup> panel;
    engine::Ref<engine::Label> timeText;
    engine::Ref<engine::Button> buyButton;

    void Buy();

private:
    void OnEnable() override;
    engine::Routine<> CountDown();
};

ui::Popup& MakeAddLivesPanel(engine::Object& page);

}  // namespace tilematch
