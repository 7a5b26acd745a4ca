#include "shell/lessons/LessonFlow.h"

#include <gtest/gtest.h>

#include "shell/lessons/ChallengeStars.h"

namespace shell {
namespace {

backend::LessonInfo Lesson(const std::vector<std::string>& codes) {
    backend::LessonInfo lesson;
    for (const std::string& code : codes) lesson.activitiesList.push_back({"id of " + code, code});
    return lesson;
}

TEST(LessonFlow, PlaysOneActivityAfterAnother) {
    const struct {
        std::vector<std::string> lesson;
        bool hasInstructions;
        std::string reports;  // + passed, - failed
        std::string current;  // after them; empty: all are played
        bool lastCounts = true;
    } cases[] = {
        {{"A"}, false, "", "A"},
        {{"A", "B"}, false, "-", "A"},
        {{"A", "B"}, false, "-+", "B"},
        {{"Instructions", "A", "B"}, true, "+", "B"},
        {{"Instructions", "A", "B"}, true, "++", ""},
        {{"A"}, false, "++", "", false},
        {{"Instructions"}, true, "", ""},
        {{}, false, "", ""},
    };
    for (const auto& each : cases) {
        LessonFlow flow(Lesson(each.lesson));
        bool counts = true;
        for (const char report : each.reports) counts = flow.End(report == '+');
        EXPECT_EQ(flow.Instructions().has_value(), each.hasInstructions);
        EXPECT_EQ(flow.Current() ? flow.Current()->activity_code : "", each.current) << each.reports;
        EXPECT_EQ(counts, each.lastCounts) << each.reports;
    }
    EXPECT_EQ(LessonFlow(Lesson({"Instructions", "A", "B"})).ActivityIds(),
              (std::vector<std::string>{"id of A", "id of B"}));
}

TEST(LessonFlow, OnlyTriviaHasScenesOfItsOwnForSubjects) {
    EXPECT_EQ(GetActivitySceneName("Trivia", "Space"), "Trivia_Space_Game_Scene");
    EXPECT_EQ(GetActivitySceneName("Trivia", "Science"), "Trivia_Science_Game_Scene");
    EXPECT_EQ(GetActivitySceneName("Trivia", "Math"), "Trivia");
    EXPECT_EQ(GetActivitySceneName("Maze", "Space"), "Maze");
}

TEST(ChallengeStars, AreGivenForSpeed) {
    const backend::LessonInfo challenge{.challenge_star_3 = 40, .challenge_star_2 = 20};
    for (const auto& [seconds, stars] : {std::pair{10., 3}, {19.9, 3}, {20., 2}, {39.9, 2}, {40., 1}, {900., 1}})
        EXPECT_EQ(StarsForSeconds(seconds, challenge), stars) << seconds;
}

}  // namespace
}  // namespace shell
