#include <gtest/gtest.h>

#include "engine/math/Geometry.h"

namespace engine {

TEST(Affine, PlacesAndFindsBack) {
    const Affine parent = Affine::Placed({10, 20}, 90, {2, 2});
    const Vec2 p = parent * Vec2{3, 0};
    EXPECT_NEAR(p.x, 10, 1e-4);
    EXPECT_NEAR(p.y, 26, 1e-4);
    const Vec2 back = parent.Inverse() * p;
    EXPECT_NEAR(back.x, 3, 1e-4);
    EXPECT_NEAR(back.y, 0, 1e-4);

    const Affine child = Affine::Placed({1, 0}, -90, {1, 1});
    const Vec2 q = (parent * child) * Vec2{0, 5};  // the child turns back, so its y points up again
    EXPECT_NEAR(q.x, 10, 1e-4);
    EXPECT_NEAR(q.y, 32, 1e-4);
}

}  // namespace engine
