#include "backend/progress/StatsManager.h"

#include <gtest/gtest.h>

#include "backend/progress/LessonProgress.h"
#include "backend/progress/StatIDs.h"
#include "engine/core/tests/LogLines.h"

namespace backend {
namespace {

class StatsManagerTest : public testing::Test {
protected:
    StatsManagerTest() {
        stats.OnStatChange.Add(
            [this](const Stat& stat) { changes += stat.ID + "=" + std::to_string(stat.Value) + " "; });
    }
    std::string TakeChanges() { return std::exchange(changes, ""); }

    engine::LogLines log;
    std::string changes;
    StatsManager stats;
};

TEST_F(StatsManagerTest, TellsEachChange) {
    EXPECT_EQ(stats.GetValueFor("a"), 0);
    stats.Set("a", 4);
    stats.Set("a", 4);
    EXPECT_EQ(stats.Increment("a"), 5);
    EXPECT_EQ(TakeChanges(), "a=4 a=4 a=5 ");

    stats.RaiseFlag("f");
    stats.RaiseFlag("f");
    EXPECT_EQ(TakeChanges(), "f=1 ") << "a raised flag stays as it is";
}

TEST_F(StatsManagerTest, TellsFlagsFromCounts) {
    stats.SetValuesFromProfile({.flags = {"flag", "both"}, .values = {{"count", 1}, {"both", 1}}});
    EXPECT_EQ(TakeChanges(), "");
    EXPECT_TRUE(stats.IsFlagRaised("flag"));
    EXPECT_TRUE(stats.IsFlagRaised("both"));
    EXPECT_FALSE(stats.IsFlagRaised("count"));
    stats.RaiseFlag("count");
    EXPECT_TRUE(stats.IsFlagRaised("count"));

    const SavedStats saved = stats.ToSavedStats();
    EXPECT_EQ(saved.flags, (std::vector<std::string>{"flag", "both", "count"}));
    EXPECT_TRUE(saved.values.Empty());
    stats.SetValuesFromProfile({});
    EXPECT_FALSE(stats.IsFlagRaised("flag")) << "that was another child";
}

TEST_F(StatsManagerTest, KnowsTheLastLessonOfEachSubject) {
    const auto pass = [this](int subject, int courses, int lessons) {
        for (int course = 1; course <= courses; ++course) stats.RaiseFlag(StatIDs::CourseComplete(subject, course));
        for (int lesson = 1; lesson <= lessons; ++lesson)
            stats.RaiseFlag(StatIDs::LessonComplete(subject, courses + 1, lesson));
    };
    pass(1, 0, 0);
    pass(2, 0, 3);
    pass(3, 2, 0);
    pass(4, 2, 5);
    pass(5, 8, 0);
    using Subjects = ProgressData::Subjects;
    EXPECT_EQ(GetLessonProgressFromStats(stats), (std::vector<ProgressData>{{Subjects::Math, "1", "0"},
                                                                            {Subjects::Science, "1", "3"},
                                                                            {Subjects::Coding, "2", "5"},
                                                                            {Subjects::Space, "3", "5"},
                                                                            {Subjects::English, "8", "5"}}));
}

}  // namespace
}  // namespace backend
