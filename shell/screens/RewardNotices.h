#pragma once

#include "foundation/events/EventData.h"

namespace shell {

/// The number is what data of rewards names.
enum class RewardNotification : int { Exp = 0, RobotPart = 3, GemsCourse = 4, GemsReward = 6 };

/// Shows a child what it has won: gathered while it plays, shown when there is time for it.
class RewardNotices {
public:
    virtual ~RewardNotices() = default;

    /// Exp carries std::vector<int>{gained, 1 for a new level, the level}, the gems their number, a robot part true.
    virtual void QueueReward(RewardNotification type, const foundation::EventData& payload) = 0;
    virtual void ShowRewards() = 0;
    virtual void ClearRewards() = 0;
    virtual void ClearQueue() = 0;
    /// Tells also of items that the chosen child gets from now on.
    virtual void AttachToInventory() = 0;
};

}  // namespace shell
