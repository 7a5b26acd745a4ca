#include "backend/progress/DailyRewardsManager.h"

#include <algorithm>

#include "backend/progress/GlobalTime.h"
#include "backend/progress/StatIDs.h"
#include "backend/progress/StatsManager.h"
#include "foundation/containers/Pair.h"
#include "foundation/events/AppEventSystem.h"

namespace backend {

using namespace std::chrono;

int DailyRewardsManager::CollectedRewardsCount() const { return stats_.GetValueFor(StatIDs::DailyRewardsCollected); }

seconds DailyRewardsManager::GetTimeUntilRewardUnlock() const {
    const auto last = GlobalTime::IntToDateTime(stats_.GetValueFor(StatIDs::LastDailyRewardDate),
                                                stats_.GetValueFor(StatIDs::LastDailyRewardTime));
    const sys_seconds now = GlobalTime::Now();
    if (!last || *last > now + days(1)) return 0s;  // the clock was set wrong when it was collected
    return std::max<seconds>(*last + days(1) - now, 0s);
}

bool DailyRewardsManager::IsRewardAvailableToCollect() const {
    return !AllRewardsCollected() && GetTimeUntilRewardUnlock() == 0s;
}

void DailyRewardsManager::CollectReward() {
    if (!IsRewardAvailableToCollect()) return;
    const sys_seconds now = GlobalTime::Now();
    const auto today = floor<days>(now);
    isClaimingReward_ = true;
    const int count = stats_.Increment(StatIDs::DailyRewardsCollected);
    stats_.Set(StatIDs::LastDailyRewardDate, GlobalTime::DateToInt(today));
    stats_.Set(StatIDs::LastDailyRewardTime, GlobalTime::TimeToInt(now - today));
    foundation::AppEventSystem::Invoke(foundation::EventID::LobbyFlow::ClaimReward,
                                       foundation::Pair<int, std::string>{count, AllRewards[std::size_t(count - 1)]});
    isClaimingReward_ = false;
}

}  // namespace backend
