#include <gtest/gtest.h>

#include "app/Scenes.h"
#include "app/Standalone.h"
#include "app/tests/DailyPuzzles.h"
#include "avatar/figure/Figure.h"
#include "backend/account/AccountManager.h"
#include "backend/account/AutologinRouter.h"
#include "backend/progress/PlayerDataController.h"
#include "backend/progress/StatIDs.h"
#include "backend/records/ChildProfile.h"
#include "backend/requests/RequestCaller.h"
#include "engine/core/Clock.h"
#include "engine/touch/Keys.h"
#include "foundation/consent/UserConsent.h"
#include "foundation/language/LocalizationResolver.h"
#include "foundation/screens/ScreenSwapper.h"
#include "foundation/settings/SettingsManager.h"
#include "foundation/tests/PlayedApp.h"
#include "games/coding/game/TinkerpawDataHolder.h"
#include "homeserver/HomeServer.h"
#include "homeserver/http/Trouble.h"
#include "hub/world/PlayerMovement.h"
#include "shell/courses/CoursesMapManager.h"
#include "shell/explanations/LessonExplanationPanel.h"
#include "shell/games/IGame.h"
#include "shell/main/AppManager.h"
#include "shell/screens/AdventureSelection.h"
#include "shell/screens/ChildSelection.h"
#include "shell/screens/Spaces.h"
#include "ui/ListStickinessController.h"

namespace app {
namespace {

using backend::AccountManager, backend::PlayerDataController, backend::RequestCaller, backend::StatIDs;

/// One run of the app on one of the family's devices, with a parent who is signed in.
class Device final {
public:
    /// `prepare` makes what chooses the child in place of a finger.
    Device(const std::filesystem::path& folder, const std::string& server,
           const std::function<void(engine::World&)>& prepare = {})
        : played({.width = 192, .height = 108, .data = folder}) {
        AddParts(played.app.world, backend::NetworkAPI::On(server));
        played.app.world.Persistent().Add("Account").Add<AccountManager>();
        PrepareStandalone(played.app);
        SignIn();
        foundation::UserConsent::DataCollection.SetConsent(false);
        if (prepare) prepare(played.app.world);
        played.app.world.Load("MainScene");
        if (!prepare) played.Tap("Child");
        played.WaitUntil([this] { return bool(Player().Child()); });
    }

    void EnterHall() {
        played.Tap("AfterFilm");
        played.Tap("Play");
        played.WaitFor("DoorMath");
    }
    void OpenSubject(const std::string& subject) {
        EnterHall();
        Find<shell::Spaces>().OnSubjectDoorSelected.Raise(subject);  // some doors are a walk away
        HearStudyBuddy();
    }
    /// As far as the pages of a lesson, or the game of a challenge. The child is new on this device.
    void EnterLesson(const std::string& subject, const std::string& name) {
        OpenSubject(subject);
        played.Tap(name);
    }
    /// Who welcomes a child to its first subject.
    void HearStudyBuddy() { played.Tap("Bubble"); }
    void AwaitGame() {
        played.WaitUntil(
            [&] { return played.app.world.Find<shell::IGame>() && !foundation::ScreenSwapper::IsAnimating; });
    }
    /// As far as its game.
    void BeginLesson(const std::string& subject, const std::string& name) {
        EnterLesson(subject, name);
        played.WaitFor("LessonExplanationPanel");
        Find<shell::LessonExplanationPanel>().OnPlay.Raise();
        AwaitGame();
    }
    /// Plays the first lesson of math that waits, as fast as nobody could.
    void PlayLesson(const std::string& name) {
        BeginLesson("Math", name);
        auto& world = played.app.world;
        world.Find<shell::IGame>()->OnGameClose.Raise();
        played.WaitUntil([&] { return !world.Find<shell::IGame>() && !foundation::ScreenSwapper::IsAnimating; });
    }
    PlayerDataController& Player() { return played.app.world.System<PlayerDataController>(); }
    bool HasPassed(int lesson) { return Player().stats.IsFlagRaised(StatIDs::LessonComplete(1, 1, lesson)); }
    template <class Screen>
    Screen& Find() {
        Screen* screen = played.app.world.Find<Screen>(true);
        if (!screen) throw std::runtime_error("There is no such screen yet");
        return *screen;
    }
    /// As the end of the app does.
    void Quit() {
        played.app.Quit();
        played.app.Run();
    }

    /// Nothing that the end of an app does is done any more.
    void Kill() { played.app.world.beforeRest.RemoveAll(); }

    foundation::PlayedApp played;

private:
    void SignIn() {
        bool isDone = false;
        const auto load = [&](const auto& parent) {
            AccountManager::Instance()->LoadAccount(parent, [&] { isDone = true; });
        };
        RequestCaller::Instance()->RequestLoginViaPassword(
            "dana@home.org", "blue whale", [&](auto&) { RequestCaller::Instance()->RequestParentProfile(load); });
        played.WaitUntil([&] { return isDone; });
    }
};

class LessonRoadTest : public testing::Test {
protected:
    std::filesystem::path MakeServerFolder(const std::string& name = "server") const {
        engine::Files().Save(folder / name / "seed.json",
                             R"({"accounts": [{"parent_user": "dana@home.org", "password": "blue whale",
                                               "parent_children": [{"name": "Noa", "birthdate": "2019-01-01"}]}]})");
        return folder / name;
    }

    const engine::TemporaryFolder folder;
    homeserver::HomeServer server{{.data = MakeServerFolder(), .content = HOMESERVER_CONTENT, .cheapPasswords = true}};
};

TEST_F(LessonRoadTest, WhatAChildHasPassedIsThereNextTimeAndOnEveryDevice) {
    {
        Device phone(folder / "phone", server.Address());
        EXPECT_FALSE(phone.HasPassed(1));
        phone.PlayLesson("Lesson1");
        EXPECT_TRUE(phone.HasPassed(1));
        EXPECT_GT(phone.Player().Child()->exp, 0);
        phone.Quit();
    }
    for (const char* device : {"phone", "tablet"}) {
        SCOPED_TRACE(device);
        Device next(folder / device, server.Address());
        EXPECT_TRUE(next.HasPassed(1));
        EXPECT_GT(next.Player().Child()->exp, 0);
        const auto& lessons = next.Player().Child()->FindSubjectInfo("Math")->CoursesInfoList.front().LessonList;
        EXPECT_EQ(lessons[0].State, backend::LessonState::Approved);
        EXPECT_EQ(lessons[1].State, backend::LessonState::Open);
    }
}

/// While the child still sees "well done".
TEST_F(LessonRoadTest, WhatIsWonCountsThoughTheAppIsClosedOrKilledAtOnce) {
    engine::WallClock::SetSource([] { return std::chrono::sys_days(std::chrono::year(2026) / 1 / 1); });
    const std::string adventure = "Adv-FTK111990bf";
    const struct {
        const char* name;
        std::function<void(Device&)> win;
        std::function<bool(Device&)> isWon;
    } cases[] = {
        {"lesson",
         [](Device& phone) {
             phone.BeginLesson("Math", "Lesson1");
             auto& game = *phone.played.app.world.Find<shell::IGame>();
             for (int activity = 0; activity < 5 && !phone.HasPassed(1); ++activity) game.OnActivityEnd.Raise(true, {});
         },
         [](Device& phone) { return phone.HasPassed(1); }},
        {"puzzle",
         [](Device& phone) {
             phone.EnterHall();
             phone.Find<shell::Spaces>().OnDailyDoorSelected.Raise("TileMatch", false, {});
             MatchTiles(phone.played);
         },
         [](Device& phone) { return phone.Player().daily.StreakKeptToday(); }},
        {"adventure",
         [&](Device& phone) {
             phone.EnterHall();
             phone.Find<shell::Spaces>().OnSubjectDoorSelected.Raise("Adventures");
             phone.played.WaitUntil([&] {
                 return phone.played.app.world.Find<shell::AdventureSelection>() &&
                        !foundation::ScreenSwapper::IsAnimating;
             });
             phone.Find<shell::AdventureSelection>().OnAdventureFinished.Raise({.RoomUID = adventure}, 100);
         },
         [&](Device& phone) { return phone.Player().stats.IsFlagRaised(StatIDs::AdventureComplete(adventure)); }},
    };
    for (const bool isKilled : {true, false}) {
        for (const auto& each : cases) {
            const std::string name = std::string(isKilled ? "killed after a " : "closed after a ") + each.name;
            SCOPED_TRACE(name);
            const homeserver::HomeServer home(
                {.data = MakeServerFolder(name), .content = HOMESERVER_CONTENT, .cheapPasswords = true});
            {
                Device phone(folder / (name + " phone"), home.Address());
                EXPECT_FALSE(each.isWon(phone));
                each.win(phone);
                phone.played.Wait(0.5);
                isKilled ? phone.Kill() : phone.Quit();
            }
            Device next(folder / (name + " tablet"), home.Address());
            EXPECT_TRUE(each.isWon(next));
        }
    }
    engine::WallClock::SetSource({});
}

TEST_F(LessonRoadTest, AChildLooksTheSameEverywhere) {
    const auto look = [](const avatar::Figure& figure) { return figure.avatar->GetAvatarJSON(); };
    const auto profileLook = [&](Device& device) {
        return look(*device.played.app.world.FindObject("ChildProfile")->GetInChildren<avatar::Figure>());
    };
    const auto hubLook = [&](Device& device) {
        device.played.Tap("Play");
        device.played.WaitFor("DoorMath");
        return look(*device.Find<hub::PlayerMovement>().avatarController);
    };
    avatar::AvatarJson chosen;
    {
        Device phone(folder / "phone", server.Address());
        phone.played.Tap("AfterFilm");
        const avatar::AvatarJson before = profileLook(phone);
        phone.played.Tap("Edit");
        phone.played.Tap("Shuffle");
        phone.played.Wait(2);
        chosen = look(*phone.played.app.world.FindObject("AvatarEditor")->GetInChildren<avatar::Figure>());
        EXPECT_NE(chosen, before);
        phone.played.Tap("Done");
        phone.played.Wait(1);
        EXPECT_EQ(profileLook(phone), chosen);
        EXPECT_EQ(hubLook(phone), chosen);
        phone.Quit();
    }
    Device tablet(folder / "tablet", server.Address());
    tablet.played.Tap("AfterFilm");
    EXPECT_EQ(profileLook(tablet), chosen);
    EXPECT_EQ(hubLook(tablet), chosen);
}

TEST_F(LessonRoadTest, ANotificationLeadsStraightToItsPlace) {
    using backend::AutologinRouter, backend::Destination;
    {
        Device phone(folder / "phone", server.Address());
        phone.played.Tap("AfterFilm");
        AutologinRouter::LastPlayer = phone.Player().Child()->uuid;
    }
    for (const auto& [destination, seen] : {std::pair{Destination::ClassroomMath, "Counting to Ten"},
                                            {Destination::ClassroomEnglish, "Hello, Friends!"},
                                            {Destination::RobotRoom, "LeaveWorkshop"},
                                            {Destination::Playground, "letterbox"}}) {
        SCOPED_TRACE(seen);
        AutologinRouter::Active = true;
        AutologinRouter::LastRoute = "somewhere";
        Device phone(folder / "phone", server.Address(), [&](engine::World& world) {
            world.Persistent().Add("Router").Add<AutologinRouter>().DecipherRoute = [&](auto&) { return destination; };
        });
        auto& keys = phone.played.app.world.System<engine::Keys>();
        EXPECT_TRUE(phone.played.WaitUntil(
            [&] {
                if (phone.played.screen.Sees("Bubble"))
                    keys.Press(engine::Key::Escape);  // the study buddy is in a hurry
                return phone.played.screen.Sees(seen) || phone.played.screen.Reads(seen);
            },
            30));
    }
}

TEST_F(LessonRoadTest, TheMainSceneIsBuiltAnewInTheLanguageThatTheServerTakes) {
    using foundation::LocalizationResolver, foundation::SettingsManager;
    Device phone(folder / "phone", server.Address());
    const auto* before = &phone.Find<shell::AppManager>();
    const auto choose = [&] {
        SettingsManager::TryChangeSetting(SettingsManager::Settings::Language, "IL_iw");
        phone.played.Wait(6);
    };
    server.Begin({.kind = homeserver::Trouble::Kind::ServerError, .path = "api/users/api-edit-parent-profile/"});
    choose();
    EXPECT_EQ(LocalizationResolver::GameLanguage, "US_en");
    EXPECT_EQ(&phone.Find<shell::AppManager>(), before);
    server.EndTroubles();
    choose();
    EXPECT_EQ(LocalizationResolver::GameLanguage, "IL_iw");
    EXPECT_TRUE(phone.played.WaitFor("ChildSelection"));
}

TEST_F(LessonRoadTest, ALessonOfCodingOpensTheCodingGame) {
    using Tinkerpaw::TinkerpawDataHolder;
    Device phone(folder / "phone", server.Address());
    phone.BeginLesson("Coding", "Lesson1");
    for (const char* level : {"Tinkerpaw_Level_1", "Tinkerpaw_Level_2"}) {
        auto& game = phone.Find<TinkerpawDataHolder>();
        EXPECT_EQ(game.CurrentLevel().name, level);
        game.Game().Run(Tinkerpaw::ProgramText(game.CurrentLevel().solutions[0]));
        phone.played.Tap("GoOn");
    }
    EXPECT_TRUE(phone.played.WaitUntil([&] { return !phone.played.app.world.Find<TinkerpawDataHolder>(true); }));
    const auto& lessons = phone.Player().Child()->FindSubjectInfo("Coding")->CoursesInfoList.front().LessonList;
    EXPECT_EQ(lessons[0].State, backend::LessonState::Approved);
}

struct Quiz {
    int subject, lesson;
    const char *subjectId, *scene, *begin, *answer;
};
class QuizRoadTest : public LessonRoadTest, public testing::WithParamInterface<Quiz> {};

TEST_P(QuizRoadTest, AQuizIsPlayedFromItsLesson) {
    const auto& [subject, lesson, subjectId, scene, begin, answer] = GetParam();
    Device phone(folder / "phone", server.Address());
    for (int before = 1; before < lesson; ++before)
        phone.Player().stats.RaiseFlag(StatIDs::LessonComplete(subject, 1, before));
    phone.BeginLesson(subjectId, "Lesson" + std::to_string(lesson));
    EXPECT_TRUE(phone.played.app.world.FindScene(scene));
    phone.played.Tap(begin);
    for (int question = 0; question < 6; ++question) {
        phone.played.Tap(answer);
        phone.played.Wait(9);  // the guest thinks, too
    }
    phone.played.Tap("GoOn");
    EXPECT_TRUE(phone.played.WaitFor("Lesson1"));
    EXPECT_TRUE(phone.Player().stats.IsFlagRaised(StatIDs::LessonComplete(subject, 1, lesson)));
}

INSTANTIATE_TEST_SUITE_P(All, QuizRoadTest,
                         testing::Values(Quiz{2, 3, "Science", "Maze", "LetsGo", "RightGate"},
                                         Quiz{4, 4, "Space", "Trivia_Space_Game_Scene", "StartDuel", "RightAnswer"}),
                         [](const auto& quiz) { return std::string(quiz.param.scene); });

TEST_F(LessonRoadTest, ALessonOfSpaceOpensTheTimeline) {
    Device phone(folder / "phone", server.Address());
    phone.BeginLesson("Space", "Lesson1");
    EXPECT_TRUE(phone.played.app.world.FindScene("Timeline"));
}

TEST_F(LessonRoadTest, ALessonOfMathOpensAPictureToPutTogether) {
    Device phone(folder / "phone", server.Address());
    for (const int lesson : {1, 2}) phone.Player().stats.RaiseFlag(StatIDs::LessonComplete(1, 1, lesson));
    phone.BeginLesson("Math", "Lesson3");
    EXPECT_TRUE(phone.played.app.world.FindScene("DragAndDrop"));
}

TEST_F(LessonRoadTest, ALessonOfMathIsPlayedWithNumberBlocks) {
    Device phone(folder / "phone", server.Address());
    phone.Player().stats.RaiseFlag(StatIDs::LessonComplete(1, 1, 1));
    phone.BeginLesson("Math", "Lesson2");
    auto& played = phone.played;
    const auto tap = [&](const char* thing) {
        ASSERT_TRUE(played.WaitFor(thing)) << thing;
        played.Wait(3);
        played.Tap(thing);
    };
    for (const char* thing : {"WhiteNumber3", "Assist", "Flag", "GoOn"}) tap(thing);
    for (const char* thing : {"WhiteNumber3", "Assist", "WhiteNumber4", "Assist", "Flag", "GoOn"}) tap(thing);
    EXPECT_TRUE(played.WaitUntil([&] { return !played.app.world.FindScene("Sumfall"); }));
    EXPECT_TRUE(phone.HasPassed(2));
}

TEST_F(LessonRoadTest, AChallengeIsFailedTriedAgainAndPassed) {
    using Tinkerpaw::TinkerpawDataHolder;
    constexpr int kCoding = 3;
    {
        Device phone(folder / "phone", server.Address());
        for (int lesson = 1; lesson <= 4; ++lesson)
            phone.Player().stats.RaiseFlag(StatIDs::LessonComplete(kCoding, 1, lesson));
        phone.OpenSubject("Coding");
        phone.played.WaitFor("Lesson5");
        phone.played.Wait(1);
        phone.Find<shell::CoursesMapManager>().list->MoveTo(0);  // the next course is open already
        phone.played.Wait(1);
        phone.played.Tap("Lesson5");
        phone.AwaitGame();
        Tinkerpaw::CodingGame& game = phone.Find<TinkerpawDataHolder>().Game();
        game.Run("_turn_left\n");
        phone.played.Wait(5);
        EXPECT_EQ(phone.Player().stats.GetValueFor(StatIDs::ChallengeComplete(kCoding, 1)), 0);
        game.Run(Tinkerpaw::ProgramText(game.Level().solutions[0]));
        phone.played.Tap("GoOn");
        phone.played.Tap("Continue");
        EXPECT_TRUE(phone.played.WaitFor("Lesson1"));
        EXPECT_EQ(phone.Player().stats.GetValueFor(StatIDs::ChallengeComplete(kCoding, 1)), 3);
        phone.Quit();
    }
    Device tablet(folder / "tablet", server.Address());
    const auto& courses = tablet.Player().Child()->FindSubjectInfo("Coding")->CoursesInfoList;
    EXPECT_EQ(courses[0].LessonList[4].Gems, 3);
    EXPECT_EQ(courses[1].LessonList[0].State, backend::LessonState::Open);
}

TEST_F(LessonRoadTest, NothingIsLeftBehindWhenSomethingElseBegins) {
    using foundation::SettingsManager;
    const struct {
        const char* name;
        std::function<void(Device&)> leave;
    } cases[] = {
        {"logout", [](Device& phone) { phone.Find<shell::ChildSelection>().OnParentLogout.Raise(); }},
        {"language", [](Device&) { SettingsManager::TryChangeSetting(SettingsManager::Settings::Language, "IL_iw"); }},
        {"the same child again",
         [](Device& phone) { phone.Find<shell::ChildSelection>().OnChildSelected.Raise(phone.Player().Child()); }},
        {"the end", [](Device& phone) { phone.Quit(); }},
    };
    for (int lesson = 1; const auto& each : cases) {
        SCOPED_TRACE(each.name);
        {
            Device phone(folder / each.name, server.Address());
            phone.Player().stats.RaiseFlag(StatIDs::LessonComplete(1, 1, lesson));
            each.leave(phone);
            if (each.name != std::string("the end")) phone.played.Wait(1.9);
        }
        EXPECT_TRUE(Device(folder / "tablet", server.Address()).HasPassed(lesson++));
    }
}

}  // namespace
}  // namespace app
