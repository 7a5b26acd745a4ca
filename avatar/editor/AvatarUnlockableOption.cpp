#include "avatar/editor/AvatarUnlockableOption.h"

#include "avatar/editor/AvatarEditorOption.h"
#include "avatar/widgets/ChoiceLook.h"
#include "avatar/widgets/ProfileSounds.h"
#include "engine/core/World.h"
#include "engine/motion/Shakes.h"
#include "engine/show/Picture.h"
#include "engine/widgets/Button.h"
#include "ui/Picture.h"

namespace avatar {
using namespace engine;
using backend::Item;

void AvatarUnlockableOption::OnCreate() { unlockButton->onClick.Add(*this, &AvatarUnlockableOption::Unlock); }

void AvatarUnlockableOption::Initialize(const Ref<Item>& item) {
    if (linkedItem_ != item) unpacking_.Finish();
    if (linkedItem_) linkedItem_->OnStateChange.RemoveOf(*this);
    linkedItem_ = item;
    if (item) item->OnStateChange.Add(*this, [this](Item&) { SetUnlockableState(); });
    SetUnlockableState();
}

void AvatarUnlockableOption::SetUnlockableState() {
    if (!unpacking_.Over()) return;  // until the parcel is open
    const Item::State state = linkedItem_ ? linkedItem_->ItemState() : Item::State::Claimed;
    GetObject().SetActive(state != Item::State::Hidden);
    lockObject->SetActive(state == Item::State::Locked);
    unlockButton->GetObject().SetActive(state == Item::State::Unclaimed);
    GetObject().Get<Button>()->SetInteractable(state != Item::State::Locked);
}

/// The thing is the child's at once, though the parcel takes its time.
void AvatarUnlockableOption::Unlock() {
    if (!unpacking_.Over()) return;
    Play(GetWorld(), ProfileSound::UnlockItem);
    unpacking_ = ShakeRotation(unlockButton->GetObject(), 14, 1.5, {.vibrations = 14}).Then([this] {
        if (!linkedItem_) return;  // another child was chosen
        SetUnlockableState();
        OnUnlocked.Raise(*linkedItem_);
    });
    linkedItem_->ClaimItem();
}

AvatarUnlockableOption& AddUnlockable(AvatarEditorOption& option) {
    BuildScope building(option.GetWorld());
    const float width = option.GetTransform().Size().x;
    auto& unlockable = option.GetObject().Add<AvatarUnlockableOption>();
    Object& lock = ui::Picture(option, "ui/circle", {.width = 0.6f * width, .color = ui::color::paper});
    ui::Picture(lock, "ui/lock", {.width = 0.4f * width, .color = ui::color::inkSoft});
    unlockable.lockObject = lock;
    Object& parcel = option.GetObject().Add("Parcel");
    parcel.GetTransform().Stretch();
    parcel.Add<ui::Slab>().SetLook(kChoice);
    ui::Picture(parcel, "rewards/parcel", {.width = 0.79f * width});
    unlockable.unlockButton = parcel.Add<Button>();
    return unlockable;
}

}  // namespace avatar
