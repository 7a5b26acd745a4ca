#include "ui/SelectableElementBase.h"

#include "engine/core/World.h"
#include "engine/widgets/Button.h"

namespace ui {

void SelectableElementBase::OnCreate() {
    selectButton->onClick.Add(*this, &SelectableElementBase::OnTap);
    if (selectedVisuals) selectedVisuals->SetActive(selected_);
}

void SelectableElementBase::OnTap() {
    if (!canDeselectOnPress) return Select();
    const double now = GetWorld().clock.realNow;
    if (now - tapped_ < engine::kDoubleTap) return;
    tapped_ = now;
    SwitchSelect();
}

bool SelectableElementBase::Interactable() const { return selectButton->Interactable(); }

void SelectableElementBase::SetInteractable(bool interactable) { selectButton->SetInteractable(interactable); }

void SelectableElementBase::SetSelect(bool select) {
    if (selected_ == select) return;
    selected_ = select;
    selectButton->SetInteractable(!select || canDeselectOnPress);
    if (unselectedVisuals) unselectedVisuals->SetActive(!select);
    if (selectedVisuals) selectedVisuals->SetActive(select);
    (select ? OnSelect : OnUnselect).Raise();
}

}  // namespace ui
