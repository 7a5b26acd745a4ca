#include "backend/progress/LessonProgressManager.h"

#include "backend/progress/tests/TestPlayer.h"

namespace backend {
namespace {

class LessonProgressManagerTest : public TestPlayer {
protected:
    /// The first courses of a subject, lesson by lesson: - locked, o open, x passed.
    std::string Look(int subject) const {
        constexpr char kSigns[] = {'-', 'o', 'x'};
        std::string look;
        for (int slot = 0; slot < 10; ++slot)
            look += kSigns[int(player.lessons.GetState(subject, slot / 5 + 1, slot % 5 + 1))];
        return look;
    }
};

TEST_F(LessonProgressManagerTest, ALessonOpensWhenWhatItAsksForIsDone) {
    for (const std::string before : {"S_1_C_1_L_0", "S_1_C_1_L_1", "S_1_C_1_L_2", "S_1_C_1_L_3", "S_1_C_1_L_4"})
        data.Requirements.push_back({.ID = "after " + before, .Conditions = {{{before}}}});
    data.Requirements.push_back({.ID = "second course", .Conditions = {{{"S_1_C_1"}}}});
    Choose({});
    EXPECT_EQ(Look(1), "----------");
    const struct {
        std::string passed, look;
    } steps[] = {{"S_1_C_1_L_0", "o---------"}, {"S_1_C_1_L_1", "xo--------"}, {"S_1_C_1_L_3", "xoxo------"},
                 {"S_1_C_1", "xoxoxo----"},     {"S_2_C_1", "xoxoxo----"},     {"S_1_C_2", "xoxoxo---x"}};
    for (const auto& [passed, look] : steps) {
        player.stats.RaiseFlag(passed);
        EXPECT_EQ(Look(1), look) << passed;
    }
}

TEST_F(LessonProgressManagerTest, WhatTheCurriculumHasNoPlaceForStaysLocked) {
    data.Requirements.assign(200, {.Conditions = {{{"A"}}}});
    Choose({});
    player.stats.RaiseFlag("A");
    const struct {
        int subject, course, lesson;
        LessonState state;
    } cases[] = {{5, 8, 5, LessonState::Open},
                 {1, 9, 1, LessonState::Locked},
                 {1, 1, 6, LessonState::Locked},
                 {0, 1, 1, LessonState::Locked},
                 {6, 1, 1, LessonState::Locked}};
    for (const auto& [subject, course, lesson, state] : cases)
        EXPECT_EQ(player.lessons.GetState(subject, course, lesson), state) << subject << course << lesson;
}

}  // namespace
}  // namespace backend
