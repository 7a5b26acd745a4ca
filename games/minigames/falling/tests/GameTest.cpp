#include "engine/data/Files.h"
#include "games/minigames/falling/UIManager.h"
#include "games/minigames/falling/tests/ClumsyChild.h"

namespace minigames::FallingObjects {
namespace {

const std::string kLevels = "Games_Data/FallingObjects/Levels/";

void ReadQuestion(PlayedGame& game) {
    game.Tap("SecondChat");
    game.Game().levelTime = 8;
}

/// One catch is enough to win.
void Win(PlayedGame& game) {
    game.Game().score.OnCorrectAnswerAdd = 100;
    ClumsyChild child(game, 1);
    child.mistakes = child.badAim = 0;
    child.PlayRound();
    ASSERT_TRUE(game.WaitFor("WinPopUp"));
}

TEST(FallingObjectsTest, TellsTheLessonHowEachActivityWent) {
    PlayedGame game;
    const TestLesson& lesson =
        game.AddLesson({{"birds", kLevels + "things-that-fly"}, {"apples", "Assets/Resources/" + kLevels + "fruit"}});
    game.Start();
    game.Tap("FirstChat");
    ReadQuestion(game);
    ASSERT_TRUE(game.WaitFor("LosePopUp"));
    EXPECT_EQ(lesson.told, "ready start birds failed birds ");

    game.Tap("Retry");
    Win(game);
    game.Tap("Continue");
    EXPECT_TRUE(game.WaitFor("SecondChat"));
    EXPECT_EQ(game.Game().LoadResources().question, "Falling.Fruit");
    ReadQuestion(game);
    ASSERT_TRUE(game.WaitFor("TopBar"));
    EXPECT_EQ(game.Game().score.Score(), 0);
    Win(game);
    game.Tap("Continue");
    EXPECT_EQ(lesson.told, "ready start birds failed birds start birds passed birds start apples passed apples close");
}

TEST(FallingObjectsTest, PlaysItsOwnLevelWhereTheLessonHasNone) {
    for (const auto& [activities, told] :
         std::vector<std::pair<engine::OrderedMap<std::string, std::string>, std::string>>{
             {{}, "ready "}, {{{"lost", kLevels + "no-such-level"}}, "ready start lost "}}) {
        PlayedGame game;
        const TestLesson& lesson = game.AddLesson(activities);
        game.Start();
        game.Tap("FirstChat");
        ReadQuestion(game);
        EXPECT_TRUE(game.WaitFor("CorrectPicture"));
        EXPECT_EQ(lesson.told, told);
    }
}

TEST(FallingObjectsTest, EveryLevelIsCompleteAndFairToAClumsyChild) {
    for (const std::string name : {"things-that-fly", "fruit", "circles"}) {
        PlayedGame game;
        game.AddLesson({{"1", kLevels + name}});
        game.Start();
        game.Tap("FirstChat");
        const FallingObjectLevelData& level = game.Game().LoadResources();
        EXPECT_GE(level.correctObjectSprites.size(), 3) << name;
        EXPECT_GE(level.wrongObjectSprites.size(), 3) << name;
        for (const char* language : {"US_en", "IL_iw"}) {
            const auto texts =
                game.app.files.Read(game.app.folders.content / "texts" / (std::string(language) + ".csv"));
            EXPECT_NE(texts.value_or("").find(level.question), std::string::npos) << name << " in " << language;
        }
        game.Tap("SecondChat");
        ClumsyChild child(game, 3);
        child.PlayRound();
        if (game.Game().score.Passed()) continue;
        game.Tap("Retry");
        child.PlayRound();
        EXPECT_TRUE(game.Game().score.Passed()) << name;
    }
}

}  // namespace
}  // namespace minigames::FallingObjects
