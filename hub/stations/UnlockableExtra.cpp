#include "hub/stations/UnlockableExtra.h"

#include "backend/progress/Item.h"

namespace hub {
using backend::Item;

void UnlockableExtra::SetItem(Item* item) {
    if (linkedItem_) linkedItem_->OnStateChange.RemoveOf(*this);
    linkedItem_ = item;
    if (!item) return;
    item->OnStateChange.Add(*this, [this](Item&) { HandleItemState(); });
    HandleItemState();
}

void UnlockableExtra::HandleItemState() {
    linkedItem_->ItemState() == Item::State::Locked ? OnHide.Raise() : OnShow.Raise();
}

}  // namespace hub
