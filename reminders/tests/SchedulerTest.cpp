#include "reminders/plan/Scheduler.h"

#include "reminders/templates/NotificationTemplate.h"

namespace reminders {
namespace {

using namespace std::chrono_literals;
using Time = Scheduler::Time;

class SchedulerTest : public testing::Test {
protected:
    SchedulerTest() {
        engine::WallClock::SetSource([this] { return now; });
    }
    ~SchedulerTest() override { engine::WallClock::SetSource({}); }

    Time Plan(const std::string& name, int delay, const std::string& group = "group") {
        return scheduler.GetScheduledTime({NotificationTemplate{.Name = name, .Group = group, .Delay = delay}, {}});
    }

    const Time today = std::chrono::sys_days(std::chrono::year(2024) / 3 / 7);
    Time now = today + 10h + 30s;
    Scheduler scheduler;
};

TEST_F(SchedulerTest, RemindersComeAtFullMinutesAndInAGroupOneByOne) {
    EXPECT_EQ(Plan("first", 3), today + 10h + 3min);
    EXPECT_EQ(Plan("second", 3), today + 10h + 4min);
    EXPECT_EQ(Plan("first", 3), today + 10h + 3min) << "it keeps its time";
    EXPECT_EQ(Plan("third", 3, "others"), today + 10h + 3min);
    EXPECT_EQ(Plan("fourth", 0), today + 10h + 2min);
    EXPECT_EQ(Plan("fourth", 1), today + 10h + 1min);
    EXPECT_EQ(Plan("fifth", -5, "past"), today + 10h + 2min);
}

TEST_F(SchedulerTest, AWeekIsAWeek) {
    EXPECT_EQ(Plan("week", 7 * 24 * 60), today + 7 * 24h + 10h);
    now = today + 23h + 59min;
    EXPECT_EQ(Plan("midnight", 2), today + 24h + 1min);
}

}  // namespace
}  // namespace reminders
