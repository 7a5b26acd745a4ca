#include <gtest/gtest.h>

#include "games/minigames/falling/rules/CatcherDrag.h"
#include "games/minigames/falling/rules/Fall.h"
#include "games/minigames/falling/rules/ObjectQueue.h"
#include "games/minigames/falling/rules/ScoreKeeper.h"
#include "games/minigames/falling/rules/ThrowTimes.h"

namespace minigames::FallingObjects {
namespace {

TEST(ScoreKeeperTest, PassesAtTheTargetAndNeverFallsBelowNothing) {
    ScoreKeeper score;
    score.OnCorrectAnswerAdd = 3;
    score.OnWrongAnswerSubtract = 2;
    score.targetScore = 6;
    struct Case {
        std::string catches;  // + correct, - wrong
        int score;
        bool passed;
    };
    for (const auto& [catches, points, passed] : std::vector<Case>{{"", 0, false},
                                                                   {"-", 0, false},
                                                                   {"--+", 3, false},
                                                                   {"++-+", 7, true},
                                                                   {"++", 6, true},
                                                                   {"++-", 4, false}}) {
        score.Restart();
        for (const char c : catches) c == '+' ? score.CountCorrect() : score.CountWrong();
        EXPECT_EQ(score.Score(), points) << catches;
        EXPECT_EQ(score.Passed(), passed) << catches;
    }
}

TEST(ThrowTimesTest, TheNextPairFollowsTheLaterPicture) {
    engine::Random random(7);
    float latest = 0;
    for (int i = 0; i < 1000; ++i) {
        const ThrowTimes times = ThrowTimes::Draw(random, 1, 2);
        EXPECT_GE(std::min(times.correctThrowTime, times.wrongThrowTime), 0);
        EXPECT_EQ(times.finalThrowTime, std::max(times.correctThrowTime, times.wrongThrowTime));
        latest = std::max(latest, times.finalThrowTime);
    }
    EXPECT_GT(latest, 1.8f);
    EXPECT_LE(latest, 2);
}

TEST(ObjectQueueTest, EachThingIsWaitingOrOut) {
    int a = 1, b = 2;
    ObjectQueue<int> queue;
    queue.Add(a);
    queue.Add(b);
    EXPECT_EQ(queue.TakeNext(), &a);
    EXPECT_EQ(queue.TakeNext(), &b);
    EXPECT_EQ(queue.TakeNext(), nullptr);
    EXPECT_TRUE(queue.Return(b));
    EXPECT_FALSE(queue.Return(b));
    EXPECT_EQ(queue.TakeNext(), &b);
    EXPECT_EQ(queue.TakeNext(), nullptr);
}

/// Between -5 and 5, beginning at 0.
TEST(CatcherDragTest, FollowsTheFingerWithinItsLimits) {
    struct Case {
        const char* what;
        std::vector<float> finger;
        float catcher;
    };
    const float up = NAN;
    for (const auto& [what, fingers, expected] : std::vector<Case>{
             {"a press moves nothing", {3}, 0},
             {"it moves by as much as the finger", {3, 4, 5}, 2},
             {"a new press takes hold anew", {3, 5, up, -4, -3}, 3},
             {"it waits at its last place inside", {0, 4, 6, 8}, 4},
             {"it comes back with the finger", {0, 4, 6, 8, 7, 6}, 3},
             {"the same on the left", {0, -4, -9, -8, -5}, -1},
             {"a press ends being outside", {0, 4, 9, up, 9, 8}, 3},
             {"it may touch the limit", {0, 5}, 5},
         }) {
        CatcherDrag drag;
        drag.left = -5;
        drag.right = 5;
        float catcher = 0;
        for (const float finger : fingers)
            if (std::isnan(finger))
                drag.Release();
            else
                catcher = drag.Move(std::vector<Finger>{{7, finger}}, catcher);
        EXPECT_FLOAT_EQ(catcher, expected) << what;
    }
}

TEST(CatcherDragTest, OnlyTheFingerThatHoldsItMovesIt) {
    CatcherDrag drag;
    drag.left = -5;
    drag.right = 5;
    auto move = [&, catcher = 0.f](const std::vector<Finger>& fingers) mutable {
        return catcher = drag.Move(fingers, catcher);
    };
    EXPECT_FLOAT_EQ(move({{2, 0}}), 0);
    EXPECT_FLOAT_EQ(move({{1, -4}, {2, 1}}), 1);
    EXPECT_FLOAT_EQ(move({{1, -2}, {2, 1}}), 1);
    EXPECT_FLOAT_EQ(move({{1, -2}}), 1) << "the other one takes hold where it is";
    EXPECT_FLOAT_EQ(move({{1, -1}}), 2);
}

TEST(FallTest, APictureFallsStraightUntilItBumpsIntoAnother) {
    Fall fall;
    fall.rotationAmountOnHit = 30;
    fall.Restart(50);
    EXPECT_NEAR(engine::Distance(fall.NextPosition({1, 2}), {1, 1.9f}), 0, 1e-5);
    fall.Bump(1, 0);
    EXPECT_EQ(fall.Rotation(), 30);
    EXPECT_NEAR(engine::Distance(fall.NextPosition({0, 0}), {0.05f, -0.0866f}), 0, 1e-4);
    fall.Bump(1, 2);
    EXPECT_EQ(fall.Rotation(), -30);
    fall.Restart(50);
    EXPECT_EQ(fall.Rotation(), 0);
}

TEST(SuctionTest, DrawsAPictureInWhileItShrinks) {
    const Suction suction;
    engine::Vec2 place{1, 1}, scale{0.35f, 0.35f};
    place = suction.NextPosition(place, {0, 0});
    EXPECT_NEAR(engine::Distance(place, {0.9f, 0.9f}), 0, 1e-5);
    EXPECT_FALSE(suction.Swallows(place, {0, 0}));
    EXPECT_TRUE(suction.Swallows({0, 0.49f}, {0, 0}));
    for (int i = 0; i < 3; ++i) scale = suction.NextScale(scale);
    EXPECT_NEAR(scale.x, 0.05f, 1e-5);
    EXPECT_EQ(suction.NextScale(scale), engine::Vec2());
}

}  // namespace
}  // namespace minigames::FallingObjects
