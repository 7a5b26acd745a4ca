#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "games/english/Scenes.h"
#include "games/english/spelling/LetterBlocks.h"
#include "shell/games/tests/PlayedScene.h"

namespace english {
namespace {

/// Plays a lesson as a child does that knows everything.
class Child final : public shell::PlayedScene {
public:
    explicit Child(const std::string& level) : PlayedScene(BuildEnglishScene) {
        lesson = &AddLesson({{"activity", "Games_Data/English/Levels/" + level}});
        Start();
    }

    void TurnCards() {
        Tap("DialogButton");
        for (int card = 1; WaitFor("Card1") && screen.Sees("Card" + std::to_string(card)); ++card) Tap("Card" + std::to_string(card));
        Tap("Continue");
    }
    void Drag(const std::string& from, const std::string& to) {
        const engine::Vec2 start = screen.Middle(from), end = screen.Middle(to);
        touches.Press(0, start);
        for (int step = 0; step <= 5; ++step) {
            touches.Move(0, Lerp(start, end, float(step) / 5));
            app.Step();
        }
        touches.Release(0, end);
        Wait(0.6);
    }
    void Spell() {
        ASSERT_TRUE(WaitFor("Tray"));
        for (int letter = 0; letter < 12; ++letter)
            for (const QuestionBlock* gap : app.world.FindAll<QuestionBlock>())
                if (!gap->Answered) {
                    Drag("Letter" + gap->Answer, gap->GetObject().Name());
                    break;
                }
        Tap("DialogButton");
    }

    shell::TestLesson* lesson;
};

TEST(EnglishLessonTest, IsPassedWithItsLastGame) {
    Child child("pets");
    child.TurnCards();
    child.Spell();
    EXPECT_TRUE(child.WaitUntil([&] { return child.lesson->told.ends_with("close"); }, 5));
    EXPECT_EQ(child.lesson->told, "ready start activity passed activity close");
}

TEST(EnglishLessonTest, TellsTheShellWhenThereIsNoLesson) {
    Child child("no-such-lesson");
    child.Wait(0.1);
    EXPECT_EQ(child.lesson->told, "can't play");
}

}  // namespace
}  // namespace english
