#include "shell/main/Earnings.h"

#include "backend/progress/PlayerDataController.h"
#include "backend/records/ChildProfile.h"
#include "engine/core/World.h"
#include "foundation/events/AppEventSystem.h"
#include "shell/screens/AdventureSelection.h"
#include "shell/screens/MainScreens.h"
#include "shell/screens/RewardNotices.h"
#include "shell/screens/RobotLab.h"

namespace shell {
using namespace engine;
using backend::Item, backend::PlayerDataController;
using foundation::AppEventSystem, foundation::EventID;

backend::ChildProfile& Earnings::Child() const { return *GetWorld().System<PlayerDataController>().Child(); }

void Earnings::BeginQuietly() {
    quiet_ = true;
    backend::ItemBank& items = GetWorld().System<PlayerDataController>().items;
    items.AddItemListener(Item::Type::xp, *this, [this](Item& item) { OnExpItemGet(item); });
    items.AddItemListener(Item::Type::trophies, *this, [this](Item& item) { OnCourseGemsGet(item); });
}

void Earnings::OnExpItemGet(const Item& item) {
    if (!quiet_) return OnExpGain(item.GetValue());
    Child().UpdateXP(item.GetValue());
    CheckForNewRobotParts();
}

void Earnings::OnCourseGemsGet(const Item& item) {
    Child().gems += item.GetValue();
    if (quiet_ || !screens->rewards) return;
    const auto& player = GetWorld().System<PlayerDataController>();
    const bool isPresent = player.dailyRewards.IsClaimingReward() || player.daily.IsGivingReward();
    screens->rewards->QueueReward(isPresent ? RewardNotification::GemsReward : RewardNotification::GemsCourse,
                                  item.GetValue());
}

void Earnings::OnExpGain(int gained) {
    backend::ChildProfile& child = Child();
    const int before = child.level;
    child.UpdateXP(gained);
    const int levels = child.level - before;
    if (levels > 0) AppEventSystem::Invoke(EventID::User::LevelUp, levels);
    if (screens->rewards)
        screens->rewards->QueueReward(RewardNotification::Exp, std::vector<int>{gained, levels > 0, child.level});
    StartRoutine(InvokeExpEvents(child.exp, gained));
    CheckForNewRobotParts();
}

Routine<> Earnings::InvokeExpEvents(int total, int gained) {
    co_await NextFrame();
    AppEventSystem::Invoke(EventID::User::ExpSet, total);
    co_await NextFrame();
    AppEventSystem::Invoke(EventID::User::ExpGain, gained);
}

void Earnings::CheckForNewRobotParts() {
    if (!screens->robots || !screens->robots->CheckForNewParts(GetWorld().System<PlayerDataController>().Child()))
        return;
    if (auto* adventures = GetWorld().Find<AdventureSelection>()) adventures->ShowNewBotPart();
    if (screens->rewards) screens->rewards->QueueReward(RewardNotification::RobotPart, true);
}

}  // namespace shell
