#include "avatar/items/ItemSelectElement.h"

#include "avatar/widgets/ProfileSounds.h"
#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Shakes.h"
#include "engine/widgets/Button.h"
#include "ui/Choices.h"

namespace avatar {
using namespace engine;
using backend::Item;
namespace {

constexpr double kUnpacking = 1.5;  // seconds

}  // namespace

void ItemSelectElement::OnCreate() { button->onClick.Add(*this, &ItemSelectElement::Press); }

void ItemSelectElement::Initialize(Item* item) {
    linkedItem_ = item;
    if (item) item->OnStateChange.Add(*this, [this](Item&) { SetVisualState(); });
    SetVisualState();
    SetSelect(false);
}

Item::State ItemSelectElement::GetItemState() const {
    return linkedItem_ ? linkedItem_->ItemState() : Item::State::Claimed;
}

void ItemSelectElement::SetVisualState() {
    if (!unpacking_.Over()) return;  // until the parcel is open
    const Item::State state = GetItemState();
    GetObject().SetActive(state != Item::State::Hidden);
    lockObject->SetActive(state == Item::State::Locked);
    unlockObject->SetActive(state == Item::State::Unclaimed);
    face->SetActive(state == Item::State::Claimed);
}

void ItemSelectElement::SetSelect(bool selected) { chosenMark->SetActive(selected); }

void ItemSelectElement::Press() {
    if (!unpacking_.Over()) return;
    switch (GetItemState()) {
        case Item::State::Locked:
            return ui::ShakeHead(*lockObject);
        case Item::State::Unclaimed:
            return Unlock();
        default:
            Play(GetWorld(), ProfileSound::OptionSelect);
            OnSelected.Raise();
    }
}

/// It is the child's at once, though one sees it only when the parcel has opened.
void ItemSelectElement::Unlock() {
    Play(GetWorld(), ProfileSound::UnlockItem);
    unpacking_ = Sequence(*this)
                     .Append(ShakeRotation(*unlockObject, 14, kUnpacking * 0.8, {.vibrations = 14, .fadesOut = false}))
                     .Join(Scale(*unlockObject, 1.2f, kUnpacking * 0.8))
                     .Append(Scale(*unlockObject, 0, kUnpacking * 0.2).SetEase(Ease::InBack))
                     .Then([this] {
                         SetVisualState();
                         PunchScale(*face, {0.4f, 0.4f}, 0.5, {.vibrations = 4});
                     });
    linkedItem_->ClaimItem();
}

}  // namespace avatar
