#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "engine/core/Random.h"
#include "hub/portals/RotaryMotion.h"
#include "hub/stations/SkinCycle.h"
#include "hub/world/DrawBands.h"

namespace hub {
namespace {

TEST(DrawBandsTest, WhatStandsNearerIsDrawnLater) {
    const DrawBands bands = DrawBands::ForMovers(0, -4, 8);
    for (const auto& [y, band] : {std::pair{-1.3f, 2}, {-3.99f, 7}, {0.3f, 0}, {0.8f, -1}})
        EXPECT_EQ(bands.At(y), band) << y;
    EXPECT_EQ(DrawBands::ForMovers(0, -4, 0).height, 0);
    EXPECT_EQ(DrawBands::ForMovers(0, -4, 0).At(-1), 0);
}

TEST(DrawBandsTest, SceneryAndMoversAreRoundedEachInItsWay) {
    EXPECT_EQ(DrawBands::ForScenery(0, -1.998f, 20).height, 9);
    EXPECT_EQ(DrawBands::ForMovers(0, -1.998f, 20).height, 10);
}

TEST(RotaryMotionTest, KeepsAnglesWithinHalfATurn) {
    for (const auto& [angle, normal] : {std::pair{190.f, -170.f}, {-540.f, -180.f}, {-190.f, 170.f}, {725.f, 5.f}})
        EXPECT_FLOAT_EQ(RotaryMotion::NormalizeAngle(angle), normal);
}

/// How often it comes to rest in ten seconds.
int Rests(RotaryMotion& motion) {
    int rests = 0;
    for (int frame = 0; frame < 600; ++frame) rests += motion.Advance(1 / 60.f);
    return rests;
}

TEST(RotaryMotionTest, ComesToRestOnceWithAPlaceInFront) {
    for (const int items : {1, 3, 6, 7, 8, 11}) {
        SCOPED_TRACE(items);
        RotaryMotion motion;
        motion.anglePerItem = 360 / float(items);
        EXPECT_EQ(Rests(motion), 0);
        motion.BeginDrag();
        motion.Drag(50);
        EXPECT_EQ(Rests(motion), 0) << "a finger holds it";
        motion.EndDrag();
        EXPECT_EQ(Rests(motion), 1);
        EXPECT_NEAR(std::remainder(motion.Angle(), motion.anglePerItem), 0, 0.01);
        motion.TurnBy(motion.anglePerItem);
        EXPECT_EQ(Rests(motion), 1);
    }
}

TEST(SkinCycleTest, ShowsEachLookOnceBeforeOneComesAgain) {
    engine::Random random;
    std::string saved;
    int last = 0;
    for (int round = 0; round < 20; ++round) {
        std::set<int> seen;
        const int lastOfRoundBefore = last;
        for (int visit = 0; visit < (round == 0 ? 4 : 3); ++visit) {
            SkinCycle cycle(saved, 4);
            seen.insert(last = cycle.Next(last, random));
            saved = cycle.Save();
        }
        EXPECT_EQ(seen.size(), round == 0 ? 4u : 3u);
        EXPECT_EQ(saved, "false_0_1_2_3");
        if (round > 0) {
            EXPECT_FALSE(seen.contains(lastOfRoundBefore));
        }
    }
}

TEST(SkinCycleTest, TakesWhatItUnderstandsOfASavedText) {
    for (const auto& [saved, kept] : {std::pair{"", "false"}, {"false_2", "false_2"}, {"false_9_x_-1_1_", "false_1"}})
        EXPECT_EQ(SkinCycle(saved, 4).Save(), kept);
}

}  // namespace
}  // namespace hub
