#include "games/tilematch/coins/CurrencyRewardsHolder.h"

#include "engine/core/World.h"
#include "games/tilematch/save/SaveController.h"
#include "ui/Buttons.h"
#include "ui/Picture.h"
#include "ui/SoundEffects.h"
#include "ui/movements/AnimatedButton.h"
#include "ui/movements/BreathAnimation.h"

namespace tilematch {
using namespace engine;

void CurrencyRewardsHolder::OnCreate() {
    currencyButton->Purchased.Add(*this, &CurrencyRewardsHolder::OnPurchased);
    if (Bought().value) GetObject().SetActive(false);
}

void CurrencyRewardsHolder::OnPurchased() {
    if (std::exchange(Bought().value, true)) return;
    GetWorld().System<SaveController>().MarkAsSaveIsRequired();
    GetWorld().System<ui::SoundEffects>().Play("ui/tap");
    rewardReceived.Raise();
    GetObject().SetActive(false);
}

SimpleBoolSave& CurrencyRewardsHolder::Bought() const {
    return GetWorld().System<SaveController>().GetSaveObject<SimpleBoolSave>("CurrencyProduct_" + rewardID);
}

CurrencyRewardsHolder& AddGift(Object& parent, const std::string& rewardID, std::function<void()> onReceived) {
    BuildScope building(parent.GetWorld());
    Picture& box = ui::Picture(parent, "map/gift", {.name = "Gift"});
    box.touchable = true;
    Object& object = box.GetObject();
    object.Add<ui::BreathAnimation>().parameters = {.breathInSize = 1.08f, .startOnEnable = true};
    UICurrencyButton& free = object.Add<UICurrencyButton>();
    free.button = object.Add<Button>();
    CurrencyRewardsHolder& holder = object.Add<CurrencyRewardsHolder>();
    holder.rewardID = rewardID;
    holder.currencyButton = free;
    holder.rewardReceived.Bind(std::move(onReceived));
    return holder;
}

}  // namespace tilematch
