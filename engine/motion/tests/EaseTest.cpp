#include "engine/motion/Ease.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Ease, EveryOneEndsExactlyAndHasItsShape) {
    struct Case {
        Ease ease;
        float quarter, middle, threeQuarters;
    };
    const std::vector<Case> cases{
        {Ease::Linear, 0.25f, 0.5f, 0.75f},
        {Ease::InSine, 0.076120f, 0.292893f, 0.617317f},
        {Ease::OutSine, 0.382683f, 0.707107f, 0.923880f},
        {Ease::InOutSine, 0.146447f, 0.5f, 0.853553f},
        {Ease::InQuad, 0.0625f, 0.25f, 0.5625f},
        {Ease::OutQuad, 0.4375f, 0.75f, 0.9375f},
        {Ease::InOutQuad, 0.125f, 0.5f, 0.875f},
        {Ease::InCubic, 0.015625f, 0.125f, 0.421875f},
        {Ease::OutCubic, 0.578125f, 0.875f, 0.984375f},
        {Ease::InOutCubic, 0.0625f, 0.5f, 0.9375f},
        {Ease::InExpo, 0.005524f, 0.03125f, 0.176777f},
        {Ease::OutExpo, 0.823223f, 0.96875f, 0.994476f},
        {Ease::InOutExpo, 0.015625f, 0.5f, 0.984375f},
        {Ease::InBack, -0.064137f, -0.087698f, 0.182590f},
        {Ease::OutBack, 0.817410f, 1.087698f, 1.064137f},
        {Ease::InOutBack, -0.043849f, 0.5f, 1.043849f},
        {Ease::InElastic, -0.005524f, -0.015625f, 0.088388f},
        {Ease::OutElastic, 0.911612f, 1.015625f, 1.005524f},
        {Ease::InOutElastic, -0.007813f, 0.5f, 1.007813f},
        {Ease::InBounce, 0.027344f, 0.234375f, 0.527344f},
        {Ease::OutBounce, 0.472656f, 0.765625f, 0.972656f},
        {Ease::InOutBounce, 0.117188f, 0.5f, 0.882813f},
    };
    ASSERT_EQ(cases.size(), std::size_t(Ease::InOutBounce) + 1);
    for (const Case& c : cases) {
        SCOPED_TRACE(int(c.ease));
        EXPECT_EQ(Eased(c.ease, 0), 0);
        EXPECT_NEAR(Eased(c.ease, 0.25f), c.quarter, 1e-5);
        EXPECT_NEAR(Eased(c.ease, 0.5f), c.middle, 1e-5);
        EXPECT_NEAR(Eased(c.ease, 0.75f), c.threeQuarters, 1e-5);
        EXPECT_EQ(Eased(c.ease, 1), 1);
    }
}

}  // namespace
}  // namespace engine
