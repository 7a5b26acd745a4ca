#include "engine/core/Transform.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"

namespace engine {
namespace {

Rect WorldRect(const Object& object) {
    const Transform& t = object.GetTransform();
    const Vec2 a = t.ToWorld() * Vec2{t.Bounds().x, t.Bounds().y};
    return {a.x, a.y, t.Bounds().width * t.ToWorld().a, t.Bounds().height * t.ToWorld().d};
}

TEST(Transform, AnchorsPlaceAndStretchInBothDirections) {
    World world;
    Object& screen = world.ActiveScene().Add("screen");
    screen.GetTransform().SetSize({200, 100});
    struct Case {
        const char* what;
        std::function<void(Transform&)> place;
        Rect leftToRight, rightToLeft;
    };
    const std::vector<Case> cases{
        {"margins", [](Transform& t) { t.Stretch(10, 20, 30, 5); }, {-90, -30, 160, 75}, {-70, -30, 160, 75}},
        {"margins around a corner pivot",
         [](Transform& t) { t.SetPivot({0, 1}).Stretch(10, 20, 30, 5); },
         {-90, -30, 160, 75},
         {-70, -30, 160, 75}},
        {"left edge",
         [](Transform& t) { t.SetAnchor({0, 0.5f}).SetPivot({0, 0.5f}).SetPosition({5, 0}).SetSize({20, 10}); },
         {-95, -5, 20, 10},
         {75, -5, 20, 10}},
        {"middle", [](Transform& t) { t.SetSize({20, 10}); }, {-10, -5, 20, 10}, {-10, -5, 20, 10}},
    };
    for (const Case& c : cases) {
        Object& child = screen.Add(c.what);
        c.place(child.GetTransform());
        screen.GetTransform().SetDirection(Direction::LeftToRight);
        EXPECT_EQ(WorldRect(child), c.leftToRight) << c.what;
        screen.GetTransform().SetDirection(Direction::RightToLeft);
        EXPECT_EQ(WorldRect(child), c.rightToLeft) << c.what << ", mirrored";
    }
}

TEST(Transform, KeepsItsPlaceUnderANewParent) {
    World world;
    Object& from = world.ActiveScene().Add("from");
    from.GetTransform().SetPosition({10, 20}).SetRotation(90).SetScale(2);
    Object& to = world.ActiveScene().Add("to");
    to.GetTransform().SetPosition({-50, 0}).SetRotation(-45).SetScale(0.5f).SetDirection(Direction::RightToLeft);
    Object& child = from.Add("child");
    child.GetTransform().SetPosition({3, 4}).SetRotation(15);

    const Affine before = child.GetTransform().ToWorld();
    child.SetParent(&to);
    const Affine after = child.GetTransform().ToWorld();
    for (auto part : {&Affine::a, &Affine::b, &Affine::c, &Affine::d, &Affine::tx, &Affine::ty})
        EXPECT_NEAR(before.*part, after.*part, 1e-4);
}

}  // namespace
}  // namespace engine
