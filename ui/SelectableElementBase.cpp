#include "ui/SelectableElementBase.h"

#include "engine/widgets/Button.h"

namespace ui {

void SelectableElementBase::OnCreate() {
    selectButton->onClick.Add(*this, [this] { canDeselectOnPress ? SwitchSelect() : Select(); });
    if (selectedVisuals) selectedVisuals->SetActive(selected_);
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
