#include "hub/rewards/RewardQueue.h"

#include <gtest/gtest.h>

#include "engine/core/tests/LogLines.h"

namespace hub {
namespace {

using enum shell::RewardNotification;
using Type = shell::RewardNotification;
using Experience = std::vector<int>;

struct Queued {
    Type type;
    foundation::EventData payload;
};

/// "stars 15, level 8; gems 3; owl"
std::string Told(const std::vector<Queued>& all) {
    RewardQueue queue;
    for (const auto& [type, payload] : all)
        if (const auto reward = Reward::From(type, payload)) queue.Add(*reward);
    std::string told;
    for (const Reward& reward : queue.TakeAll()) {
        if (!told.empty()) told += "; ";
        told +=
            reward.item.empty() ? std::to_string(int(reward.type)) + " " + std::to_string(reward.count) : reward.item;
        if (reward.levelUp) told += " level " + std::to_string(reward.level);
    }
    EXPECT_TRUE(queue.IsEmpty());
    return told;
}

TEST(RewardQueue, LetsMoreOfTheSameJoinWhatWaits) {
    EXPECT_EQ(Told({{Exp, Experience{100, 1, 3}}, {GemsCourse, 1}, {Exp, Experience{30, 0, 3}}}), "0 130 level 3; 4 1");
    EXPECT_EQ(Told({{GemsCourse, 1}, {GemsCourse, 1}, {GemsCourse, 1}, {GemsCourse, 1}}), "4 3");
    EXPECT_EQ(Told({{GemsCourse, 5}}), "4 3");
    EXPECT_EQ(Told({{GemsReward, 2}, {GemsReward, 1}}), "6 1");
    EXPECT_EQ(Told({{RobotPart, true}, {RobotPart, true}}), "3 0");
    EXPECT_EQ(Told({{Sticker, "owl"}, {Title, "new-star"}, {Sticker, "dolphin"}}), "owl; new-star; dolphin");
}

TEST(RewardQueue, LeavesOutWhatCarriesSomethingElse) {
    engine::LogLines log;
    EXPECT_EQ(Told({{Exp, 100}, {Exp, Experience{100}}, {GemsCourse, "many"}, {Sticker, 3}}), "");
}

}  // namespace
}  // namespace hub
