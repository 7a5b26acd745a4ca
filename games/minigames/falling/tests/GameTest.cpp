#include <regex>
#include <set>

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

TEST(FallingObjectsTest, EveryLevelIsComplete) {
    PlayedGame game;
    const std::filesystem::path content = game.app.folders.content;
    std::vector<std::string> texts;
    for (const char* language : {"US_en.csv", "IL_iw.csv"})
        texts.push_back(game.app.files.Read(content / "texts" / language).value_or(""));
    for (const std::string& file : game.app.files.List(content / kLevels)) {
        const auto level = FallingObjectLevelData::Load(game.app.world, kLevels + file.substr(0, file.find('.')));
        ASSERT_TRUE(level) << file;
        EXPECT_GT(level->passingGrade, 0) << file;
        std::set<std::string> atlases;
        for (const auto* pictures : {&level->correctObjectSprites, &level->wrongObjectSprites}) {
            EXPECT_GE(pictures->size(), 3u) << file;
            EXPECT_LE(pictures->size(), 6u) << file;
            for (const std::string& picture : *pictures) atlases.insert(picture.substr(0, picture.find('/')));
        }
        EXPECT_EQ(atlases.size(), 1u) << file << " needs more than one list of pictures";
        for (const std::string& text : texts) EXPECT_NE(text.find(level->question), std::string::npos) << file;
    }
}

TEST(FallingObjectsTest, EveryLevelOfTheCurriculumExists) {
    PlayedGame game;
    const auto assets = game.app.files.Read(game.app.folders.content / "curriculum/assets.json").value_or("");
    const std::regex level(kLevels + "[^\"]+");
    const std::sregex_iterator first(assets.begin(), assets.end(), level), end;
    ASSERT_NE(first, end);
    for (auto found = first; found != end; ++found)
        EXPECT_TRUE(FallingObjectLevelData::Load(game.app.world, found->str())) << found->str();
}

TEST(FallingObjectsTest, AClumsyChildPassesInTwoTries) {
    PlayedGame game;
    game.Start();
    game.Tap("FirstChat");
    game.Tap("SecondChat");
    ClumsyChild child(game, 3);
    child.PlayRound();
    if (!game.Game().score.Passed()) {
        game.Tap("Retry");
        child.PlayRound();
    }
    EXPECT_TRUE(game.Game().score.Passed());
}

}  // namespace
}  // namespace minigames::FallingObjects
