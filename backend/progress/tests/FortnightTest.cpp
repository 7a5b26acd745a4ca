#include <chrono>

#include "backend/progress/DataService.h"
#include "backend/progress/PlayerDataController.h"
#include "backend/progress/StatIDs.h"
#include "backend/records/ChildProfile.h"
#include "backend/tests/TestBackend.h"
#include "engine/core/Clock.h"

namespace backend {
namespace {

using Kind = ProgressSender::Kind;

/// What a child has done, as the test has seen it.
struct Diary {
    StatsManager stats, best;

    void Note(const Stat& stat) {
        stat.IsFlag ? stats.RaiseFlag(stat.ID) : stats.Set(stat.ID, stat.Value);
        best.Set(stat.ID, std::max(stat.Value, best.GetValueFor(stat.ID)));
    }
};

class FortnightTest : public TestBackend {
protected:
    FortnightTest() {
        engine::WallClock::SetSource([this] { return now; });
    }
    ~FortnightTest() override { engine::WallClock::SetSource({}); }

    /// Makes a request and gives its result.
    template <class T, class Ask>
    T Get(Ask ask) {
        std::optional<T> result;
        ask([&](const T& value) { result = value; });
        FramesUntil([&] { return result.has_value(); });
        return *result;
    }
    void Register() {
        Get<bool>(
            [&](auto done) { caller.RequestRegisterUser("a@home.org", "Blue&whale", "p", "", "true", "", done); });
        Get<std::string>([&](auto done) { caller.RequestLoginViaCode("a@home.org", LastCode(), done); });
    }
    void LogIn() {
        Get<std::string>([&](auto done) { caller.RequestLoginViaPassword("a@home.org", "Blue&whale", done); });
    }
    std::string AddChild(const std::string& name) {
        using Children = RequestCaller::ChildProfiles;
        return Get<Children>([&](auto done) { caller.RequestAddChildProfile(name, "2019-05-01", done); }).back()->uuid;
    }

    /// As the app does: experience and gems that the server's totals lack come as items.
    std::shared_ptr<ChildProfile> Choose(PlayerDataController& player, const std::string& uuid) {
        using Child = std::shared_ptr<ChildProfile>;
        const Child child = Get<Child>([&](auto done) { caller.RequestChildProfile(uuid, done); });
        player.InitializeItemBank(child);
        player.items.AddItemListener(Item::Type::xp, [=](Item& item) { child->UpdateXP(item.GetValue()); });
        player.items.AddItemListener(Item::Type::trophies, [=](Item& item) { child->gems += item.GetValue(); });
        player.InitializePlayerData();
        return child;
    }

    /// The next lesson, or challenge, of the subject.
    static void Learn(PlayerDataController& player, int subject, int step) {
        const int course = step / 5 + 1, lesson = step % 5 + 1;
        player.stats.RaiseFlag(StatIDs::LessonComplete(subject, 1, 0));  // opens the first
        ASSERT_TRUE(player.requirements.GetRequirementStatus(subject, course, lesson));
        if (lesson < 5) {
            player.stats.RaiseFlag(StatIDs::LessonComplete(subject, course, lesson));
            player.stats.Increment(StatIDs::LessonsCount);
        } else {
            player.stats.Set(StatIDs::ChallengeComplete(subject, course), 2);
            player.stats.RaiseFlag(StatIDs::CourseComplete(subject, course));
            player.stats.Increment(StatIDs::CoursesCount);
        }
    }
    void AwaitAnswers(const PlayerDataController& player) {
        FramesUntil([&] { return !player.sender.IsSending(); });
    }

    /// Sends what the child has done; today's troubles come in between.
    void Finish(PlayerDataController& player, int day) {
        switch (day % 4) {
            case 1:  // the connection is lost, once before the server has heard and once after
                FailNext({HangUp(), HangUp()});
                break;
            case 2:  // the server refuses; the next change takes all along
                FailNext({Refusal(), Refusal(), Refusal()});
                player.sender.SendAll();
                AwaitAnswers(player);
                player.stats.Increment(StatIDs::Session);
                break;
            case 3:  // the app is killed before the tasks and items are sent
                player.sender.Send(Kind::Stats);
                return AwaitAnswers(player);
        }
        player.sender.SendAll();
        AwaitAnswers(player);
    }

    void ExpectAll(PlayerDataController& player, const ChildProfile& child, Diary& diary) {
        int exp = 0, gems = 0;
        for (Task task : app.world.System<DataService>().data.Tasks) {
            if (!task.Conditions.Hold(diary.best)) continue;
            for (const std::string& reward : task.Rewards) {
                const Item& item = *player.items.TryGetItem(reward);
                EXPECT_TRUE(player.items.IsOwned(reward)) << reward;
                if (item.ItemType() == Item::Type::xp) exp += item.GetValue();
                if (item.ItemType() == Item::Type::trophies) gems += item.GetValue();
            }
        }
        EXPECT_EQ(child.exp, exp);
        EXPECT_EQ(child.gems, gems);
        const SavedStats seen = diary.stats.ToSavedStats();
        for (const std::string& flag : seen.flags) EXPECT_TRUE(player.stats.IsFlagRaised(flag)) << flag;
        for (const auto& [name, value] : seen.values) EXPECT_EQ(player.stats.GetValueFor(name), value) << name;
    }

    std::chrono::sys_seconds now = std::chrono::sys_days(std::chrono::year(2026) / 3 / 1) + std::chrono::hours(16);
};

TEST_F(FortnightTest, NothingOfAFamilysFortnightIsLostOrCountedTwice) {
    constexpr int kDays = 14, kMissedDay = 9;
    Register();
    std::map<std::string, Diary> diaries;
    for (const std::string name : {"Noa", "Tom"}) diaries[AddChild(name)];

    for (int day = 0; day < kDays; ++day, now += std::chrono::hours(24)) {
        LogIn();  // on the other device, which remembers nothing
        PlayerDataController player(app.world);
        Diary* present = nullptr;
        player.stats.OnStatChange.Add([&](const Stat& stat) { present->Note(stat); });
        for (auto& [uuid, diary] : diaries) {
            present = &diary;
            const auto child = Choose(player, uuid);
            ExpectAll(player, *child, diary);
            for (const int subject : {1, 3, 5}) Learn(player, subject, day);
            if (day != kMissedDay) player.daily.CompleteDailyGameQuest();
            player.dailyRewards.CollectReward();
            Finish(player, day);
        }
    }

    for (auto& [uuid, diary] : diaries) {
        PlayerDataController player(app.world);
        const auto child = Choose(player, uuid);
        ExpectAll(player, *child, diary);
        EXPECT_EQ(player.stats.GetValueFor(StatIDs::LessonsCount), 3 * 12);
        EXPECT_EQ(player.stats.GetValueFor(StatIDs::CoursesCount), 3 * 2);
        EXPECT_EQ(player.dailyRewards.CollectedRewardsCount(), kDays);
        EXPECT_EQ(player.daily.Streak(), kDays - kMissedDay - 1);
    }
}

}  // namespace
}  // namespace backend
