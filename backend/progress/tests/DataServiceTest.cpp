#include "backend/progress/DataService.h"

#include <gtest/gtest.h>

#include "backend/progress/RequirementManager.h"
#include "backend/progress/StatIDs.h"
#include "backend/progress/StatsManager.h"
#include "engine/core/tests/LogLines.h"
#include "foundation/tests/TestApp.h"

namespace backend {
namespace {

using namespace std::chrono;

class DataServiceTest : public testing::Test {
protected:
    engine::LogLines log;
    foundation::TestApp app;
    const std::filesystem::path shipped = app.folders.content / "GameData.db", copy = app.folders.data / "GameData.db";
};

TEST_F(DataServiceTest, ReadsTheTablesThatComeWithTheApp) {
    GameData data = DataService(app.world).data;
    EXPECT_EQ(log.Take(engine::LogLevel::Warning), std::vector<std::string>());
    EXPECT_GT(data.Items.size(), 300u);
    EXPECT_GT(data.Tasks.size(), 300u);
    EXPECT_EQ(data.DailyRewards.size(), 29u);

    StatsManager stats;
    RequirementManager requirements(stats);
    requirements.Initialize(data.Requirements);
    ASSERT_TRUE(requirements.GetRequirement(5, 8, 5));
    EXPECT_EQ(requirements.GetRequirement(5, 8, 5)->ID, "English-8-Challenge");
    EXPECT_FALSE(requirements.GetRequirementStatus(5, 1, 1));
    stats.RaiseFlag(StatIDs::LessonComplete(5, 1, 0));
    EXPECT_TRUE(requirements.GetRequirementStatus(5, 1, 1));
}

TEST_F(DataServiceTest, EveryDayHasItsQuest) {
    const GameData data = DataService(app.world).data;
    const auto quest = [&](year_month_day day) { return *data.FetchDaily(day); };
    for (const year_month_day day : {1999y / 1 / 1, 2026y / 1 / 1, 2028y / 2 / 29, 2035y / 12 / 31, 2051y / 6 / 1}) {
        Daily daily = quest(day);
        StatsManager stats;
        const int date = int(day.year()) * 10000 + int(unsigned(day.month())) * 100 + int(unsigned(day.day()));
        stats.Set(StatIDs::LastCompletedDaily, date - 1);
        EXPECT_FALSE(daily.Conditions.Hold(stats)) << date;
        stats.Set(StatIDs::LastCompletedDaily, date);
        EXPECT_TRUE(daily.Conditions.Hold(stats)) << date;
    }
    EXPECT_EQ(quest(2036y / 1 / 1).GameInfo, quest(2026y / 1 / 1).GameInfo) << "the ten years begin again";
    EXPECT_EQ(quest(2025y / 12 / 31).GameInfo, quest(2035y / 12 / 31).GameInfo);
}

TEST_F(DataServiceTest, KeepsTheLastTablesThatCouldBeRead) {
    const std::string good = *app.files.Read(shipped);
    app.folders.content = app.folders.data / "update";
    const std::string damaged = good.substr(0, 8192) + std::string(good.size() - 8192, 'x');
    const struct {
        std::string what, shipped, copy, copyAfter;
        bool isRead;
    } cases[] = {{"the first start", good, "", good, true},
                 {"an update", good, "older", good, true},
                 {"a damaged update", damaged, good, good, true},
                 {"nothing that can be read", "rubbish", damaged, damaged, false}};
    for (const auto& each : cases) {
        app.files.Save(app.folders.content / "GameData.db", each.shipped);
        app.files.Save(copy, each.copy);
        EXPECT_EQ(!DataService(app.world).data.Tasks.empty(), each.isRead) << each.what;
        EXPECT_TRUE(app.files.Read(copy) == each.copyAfter) << each.what;
    }
}

}  // namespace
}  // namespace backend
