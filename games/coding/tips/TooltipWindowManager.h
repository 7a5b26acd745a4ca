#pragma once

#include "engine/core/Component.h"
#include "engine/core/Object.h"

namespace engine {
class Label;
}

namespace Tinkerpaw {

class CodeItemObj;
class CodeManager;
class TinkerpawDataHolder;

/// Explains a command of the bar when it is tapped, in a bubble above it. A second tap closes it, as does whatever the
/// child goes on to do.
class TooltipWindowManager final : public engine::Component {
public:
    engine::Ref<TinkerpawDataHolder> holder;
    engine::Ref<CodeManager> codeManager;
    engine::Ref<engine::Object> tooltipWindow, tail;
    engine::Ref<engine::Label> explanationText;

    void OpenTooltip(CodeItemObj& command);
    void CloseTooltip();
    bool IsTooltipEnabled() const { return tooltipWindow->ActiveSelf(); }

private:
    void OnCreate() override;
    void OnUpdate() override;
    void PlaceAbove(const engine::Object& command);

    engine::Ref<CodeItemObj> lastTooltipCommand_;
};

TooltipWindowManager& AddTooltips(engine::Object& page, CodeManager& codeManager, TinkerpawDataHolder& holder);

}  // namespace Tinkerpaw
