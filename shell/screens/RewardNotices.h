#pragma once

#include "engine/core/Signal.h"
#include "foundation/events/EventData.h"

namespace engine {
class Object;
}

namespace shell {

/// The number is what data of rewards names.
enum class RewardNotification : int { Exp, Title, Sticker, RobotPart, GemsCourse, GemsStreak, GemsReward, Extra };

/// Shows a child what it has won: gathered while it plays, shown when there is time for it.
class RewardNotices {
public:
    virtual ~RewardNotices() = default;

    /// From now on, or no longer: the child's experience and gems are counted in the corner where reading ends, and
    /// what it has won flies there. Whoever has counters in that place hides them meanwhile.
    engine::Signal<bool> OnShow;

    /// Exp carries std::vector<int>{gained, 1 for a new level, the level}, the gems their number, GemsStreak the days,
    /// a robot part true, and an item its id.
    virtual void QueueReward(RewardNotification type, const foundation::EventData& payload) = 0;
    virtual void ShowRewards() = 0;
    /// For a child that is about to go on, and whom a card would be in the way: its experience just flies from there to
    /// the counter. A new level and all else wait for their cards.
    virtual void CountExperience(const engine::Object& from) = 0;
    /// The cards that are seen go. What had no place yet waits until the next time.
    virtual void ClearRewards() = 0;
    virtual void ClearQueue() = 0;
    /// Tells also of items that the chosen child gets from now on.
    virtual void AttachToInventory() = 0;
};

}  // namespace shell
