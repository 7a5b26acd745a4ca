#include "backend/progress/JoinCounts.h"

#include <gtest/gtest.h>

namespace backend {
namespace {

TEST(JoinCounts, TakesTheBetterResultAndTheLaterDay) {
    const struct {
        const char* name;
        Counts here, onServer, joined;
    } cases[] = {
        {"the server knows less", {{"Lessons", 3}, {"new", 1}}, {{"Lessons", 2}}, {{"Lessons", 3}, {"new", 1}}},
        {"the server knows more", {{"Lessons", 3}}, {{"Lessons", 4}, {"other", 1}}, {{"Lessons", 4}}},
        {"a missed day",
         {{"LCD", 20260308}, {"StreakCount", 1}, {"SeqStreakCount", 1}},
         {{"LCD", 20260305}, {"StreakCount", 5}, {"SeqStreakCount", 5}},
         {{"LCD", 20260308}, {"StreakCount", 1}, {"SeqStreakCount", 1}}},
        {"another device was used since",
         {{"StreakCount", 7}, {"LCD", 20260305}},
         {{"LCD", 20260308}, {"StreakCount", 1}},
         {{"StreakCount", 1}, {"LCD", 20260308}}},
        {"the same day on two devices",
         {{"LCD", 20260308}, {"StreakCount", 1}},
         {{"LCD", 20260308}, {"StreakCount", 4}},
         {{"LCD", 20260308}, {"StreakCount", 4}}},
        {"a present of the next morning",
         {{"DR_CollectDate", 20260308}, {"DR_CollectTime", 70000}},
         {{"DR_CollectDate", 20260307}, {"DR_CollectTime", 180000}},
         {{"DR_CollectDate", 20260308}, {"DR_CollectTime", 70000}}},
    };
    for (const auto& each : cases) EXPECT_EQ(JoinCounts(each.here, each.onServer), each.joined) << each.name;
}

}  // namespace
}  // namespace backend
