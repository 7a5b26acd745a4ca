#include "analytics/events/AnalyticsRouter.h"

#include "analytics/identity/Identity.h"
#include "analytics/tests/HeardEvents.h"
#include "backend/account/AnalyticsIdentity.h"
#include "backend/account/AutologinRouter.h"
#include "backend/records/ChildProfile.h"
#include "foundation/helpers/AppVersion.h"
#include "foundation/tests/TestApp.h"

namespace analytics {
namespace {

using backend::ProgressData;
using foundation::AppEventSystem, foundation::EventData, foundation::EventID, foundation::Pair;
using Lines = std::vector<std::string>;
using Texts = std::vector<std::string>;
using Entry = EventID::EntryFlow;
using Lobby = EventID::LobbyFlow;
using User = EventID::User;
using Games = EventID::Games;

class AnalyticsRouterTest : public testing::Test {
protected:
    /// A start of the app on this device.
    void Start() {
        if (router_) router_->GetObject().Destroy();
        app.world.Frame(0.02);
        heard.Take();
        DistinctID().clear();
        router_ = app.world.Persistent().Add("Analytics").Add<AnalyticsRouter>();
        Wait(1);
    }
    void Wait(double seconds) {
        for (int frame = 0; frame < seconds / 0.02; ++frame) app.world.Frame(0.02);
    }
    Lines After(int event, const EventData& data = {}) {
        AppEventSystem::Invoke(event, data);
        Wait(1);
        return heard.Take();
    }
    std::string& DistinctID() { return app.world.System<backend::AnalyticsIdentity>().DistinctID; }

    HeardEvents heard;
    foundation::TestApp app;

private:
    engine::Ref<AnalyticsRouter> router_;
};

TEST_F(AnalyticsRouterTest, TellsWhatHappensInWordsOfItsOwn) {
    const ProgressData lesson{ProgressData::Subjects::Math, "2", "3"};
    const std::string place = R"("Subject":"Math","Course":"2","Lesson":"3")";
    const struct {
        int event;
        EventData data;
        Lines told;
    } day[] = {
        {User::ExpSet, 120, {"ExpSet 120"}},
        {User::ExpGain, 20, {"ExpGainRegister 20", R"(ExpGain {"Points awarded":20})"}},
        {User::LanguageSelect, "IL_iw", {R"(LanguageSelect {"language":"IL_iw"})"}},
        {User::ProfileSwitch, -1, {R"(ProfileSwitch {"Switch to":"Parent"})"}},
        {User::ProfileSwitch, 2, {R"(ProfileSwitch {"Switch to":"Child No. 2"})"}},
        {User::ProgressUpdate, lesson, {R"(MathProgressUpdate "Course: 2, Lesson: 3")"}},
        {User::ProgressUpdate, ProgressData{}, {}},

        {Entry::Enter, {}, {"Enter"}},
        {Entry::Enter, {}, {}},
        {Entry::QuizPageView, Texts{"pets"}, {R"(QuizPageView {"CurrentPage":"pets"})"}},
        {Entry::QuizPageView, Texts{"food", "pets"}, {R"(QuizPageView {"CurrentPage":"food","PreviousPage":"pets"})"}},
        {Entry::QuizPageView, Texts{"food"}, {R"(QuizPageView {"CurrentPage":"food"})"}},
        {Entry::WhatsIncludedCount, "games", {}},
        {Entry::WhatsIncludedCount, "games", {}},
        {Entry::WhatsIncludedExit, Texts{"songs", "games"}, {R"(WhatsIncludedExit {"games - times shown":2})"}},
        {Entry::LoginError, "Unknown", {}},
        {Entry::LoginAttempt, false, {R"(LoginAttempt {"result":false,"error":"Unknown"})"}},
        {Entry::LoginAttempt, true, {R"(LoginAttempt {"result":true,"error":"none"})"}},
        {Entry::PrivacyPolicyOpen, "welcome", {R"(PrivacyPolicyOpen {"times_clicked":1,"page":"welcome"})"}},

        {Lobby::DoorEnter, "Math", {R"(DoorEnter {"Subject":"Math"})"}},
        {Lobby::LessonInitiated, lesson, {"LessonInitiated {" + place + "}"}},
        {Lobby::InstructionsInitiated, lesson, {"InstructionsInitiated {" + place + "}"}},
        {Lobby::InstructionsEnded,
         Pair<bool, ProgressData>{true, lesson},
         {"InstructionsEnded {" + place + R"(,"Ended by":"completed"})"}},
        {Lobby::PlayPressed, Texts{"Math", "fruit"}, {R"(PlayPressed {"Subject":"Math","Game":"fruit"})"}},
        {Games::LevelCompleted, {}, {}},
        {Games::GameRestart, {}, {}},
        {Lobby::LessonEnded,
         Pair<bool, ProgressData>{false, lesson},
         {"LessonEnded {" + place +
          R"(,"Ended by":"exited","Instructions on level":true,"Levels completed":"Partial","Replay #":1})"}},
        {Lobby::LessonEnded,
         Pair<bool, ProgressData>{true, lesson},
         {"LessonEnded {" + place +
          R"(,"Ended by":"completed","Instructions on level":false,"Levels completed":"All","Replay #":0})"}},
        {Lobby::DoorExit,
         {},
         {R"(DoorExit {"Subject":"Math","Game":"fruit","Lessons entered":1,"Lessons completed":1})"}},
        {Lobby::DoorExit,
         {},
         {R"(DoorExit {"Subject":"Math","Game":"fruit","Lessons entered":0,"Lessons completed":0})"}},
        {Lobby::EnterProfile, {}, {"EnterProfile"}},
        {Lobby::ClaimReward, Pair<int, std::string>{3, "star"}, {R"(ClaimReward {"Day #":3,"Claimed reward":"star"})"}},

        {Games::AdventureInitiated, 4, {R"(AdventureInitiated {"Adventure #":4})"}},
        {Games::AdventureItemGet, {}, {}},
        {Games::AdventureHintTriggered, "the key", {}},
        {Games::AdventureEnded,
         true,
         {R"(AdventureEnded {"Adventure #":4,"Ended by":true,"Hints #":1,"Hints":"the key","Items collected":1})"}},
        {EventID::Notifications::NotificationEnter, "10003", {R"(NotificationEntered {"Notification":"10003"})"}},
    };
    Start();
    heard.Take();
    for (const auto& [event, data, told] : day) EXPECT_EQ(After(event, data), told) << EventID::ConvertToString(event);
}

TEST_F(AnalyticsRouterTest, EachLessonsEndAsksForAReminder) {
    Start();
    std::string subjects;
    AppEventSystem::Register(EventID::Notifications::SevenDaysNoPlay,
                             [&](const EventData& data) { subjects += *data.Fetch<std::string>() + " "; });
    for (const auto subject : {ProgressData::Subjects::Space, ProgressData::Subjects::Coding})
        After(Lobby::LessonEnded, Pair<bool, ProgressData>{false, {subject, "1", "1"}});
    EXPECT_EQ(subjects, "Space Coding ");
}

TEST_F(AnalyticsRouterTest, TheNextFamilyHasNothingInCommonWithTheLast) {
    Start();
    const std::string stranger = DistinctID();
    EXPECT_EQ(heard.Take(), (Lines{"UserIDSet \"" + stranger + '"', R"(AnalyticsVersion "1.0.9")"}));
    Start();
    EXPECT_EQ(DistinctID(), stranger) << "the same device";
    heard.Take();

    const Lines login = After(User::UserAcquired, "dana");
    ASSERT_EQ(login.size(), 3);
    EXPECT_EQ(login[0], R"(UserIDSet "dana")");
    const std::string family = login[1];
    EXPECT_TRUE(family.starts_with("FamilyIDSet")) << family;

    const auto noa = std::make_shared<backend::ChildProfile>();
    noa->uuid = "noa-1";
    noa->childNum = 1;
    noa->age = "6";
    noa->birthyear = "2019";
    noa->exp = 70;
    const Lines child = After(Lobby::ChildSelected, noa);
    const std::string id = DistinctID();
    EXPECT_EQ(child,
              (Lines{"UserIDSet \"" + id + '"', family, "ChildSelected 1", R"(ChildAgeSet ["6","2019"])", "ExpSet 70",
                     R"(MathProgressUpdate "Did not enter")", R"(ScienceProgressUpdate "Did not enter")",
                     R"(CodingProgressUpdate "Did not enter")", R"(SpaceProgressUpdate "Did not enter")",
                     R"(EnglishProgressUpdate "Did not enter")", R"(AnalyticsVersion "1.0.9")",
                     R"(AdventuresProgressUpdate "none")", "SessionStart", "EnterProfile"}));
    EXPECT_EQ(backend::AutologinRouter::LastPlayer, "noa-1");
    EXPECT_EQ(After(Lobby::ChildSelected, noa)[0], family) << "she is known already";

    AppEventSystem::Invoke(Lobby::ChildSelected, noa);
    const Lines logout = After(User::UserSignout);
    EXPECT_EQ(logout, Lines{"UserSignout \"" + DistinctID() + '"'}) << "the child who was just chosen is gone, too";
    for (const std::string& former : {stranger, id, std::string("dana")}) EXPECT_NE(DistinctID(), former);
    EXPECT_EQ(Identity::Anonymous(), DistinctID());
}

TEST_F(AnalyticsRouterTest, NoticesANewVersionOnce) {
    Start();
    app.preferences.SetText("CACHED_VERSION", "0.0.1");
    Start();
    const std::string update =
        R"(UpdateDetected {"Previous app version":"0.0.1","Current app version":")" + foundation::AppVersion() + "\"}";
    EXPECT_EQ(heard.Take().back(), update);
    Start();
    EXPECT_NE(heard.Take().back(), update);
}

TEST_F(AnalyticsRouterTest, AFamilyWhoseTokenIsTooOldCountsAsANewOne) {
    app.preferences.SetText("access", "old");
    Start();
    EXPECT_EQ(DistinctID(), "");
    After(Entry::Enter);
    EXPECT_EQ(DistinctID(), Identity::Anonymous());
}

}  // namespace
}  // namespace analytics
