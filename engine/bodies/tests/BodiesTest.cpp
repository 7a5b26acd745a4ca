#include "engine/bodies/Bodies.h"

#include <gtest/gtest.h>

#include "engine/bodies/Body.h"
#include "engine/bodies/Collider.h"
#include "engine/core/World.h"

namespace engine {
namespace {

class Witness final : public Component, public ContactHandler {
public:
    std::string seen;

private:
    void OnContactBegin(Collider&, Collider& other) override { seen += "+" + other.GetObject().Name(); }
    void OnContactEnd(Collider&, Collider& other) override { seen += "-" + other.GetObject().Name(); }
};

class BodiesTest : public testing::Test {
protected:
    Object& AddBox(const char* name, Vec2 position, Body::Kind kind, bool trigger = false) {
        BuildScope building(world);
        Object& object = world.ActiveScene().Add(name);
        object.GetTransform().SetPosition(position);
        object.Add<Body>().kind = kind;
        object.Add<Collider>().trigger = trigger;
        return object;
    }
    void Run(double seconds) {
        for (double t = 0; t < seconds; t += 0.02) world.Frame(0.02);
    }

    World world;
    Bodies& bodies = world.System<Bodies>();
};

TEST_F(BodiesTest, FallsOntoTheGroundThroughATrigger) {
    Object& ball = AddBox("ball", {0, 3}, Body::Kind::Moving);
    AddBox("ground", {0, 0}, Body::Kind::Still);
    Witness& gate = AddBox("gate", {0, 2}, Body::Kind::Still, true).Add<Witness>();
    Run(2);
    EXPECT_NEAR(ball.GetTransform().WorldPosition().y, 1, 0.05);
    EXPECT_EQ(gate.seen, "+ball") << "the ball rests with its upper edge in the gate";
    ball.GetTransform().SetWorldPosition({5, 9});  // code may carry it off
    Run(0.1);
    EXPECT_NEAR(ball.GetTransform().WorldPosition().x, 5, 0.01);
    EXPECT_EQ(gate.seen, "+ball-ball");
}

TEST_F(BodiesTest, AreFoundAtAPointUntilTheyAreSwitchedOff) {
    Object& box = AddBox("box", {4, 4}, Body::Kind::Still);
    ASSERT_TRUE(bodies.At({4.4f, 3.6f}));
    EXPECT_EQ(&bodies.At({4.4f, 3.6f})->GetObject(), &box);
    EXPECT_FALSE(bodies.At({4.6f, 4}));
    box.SetActive(false);
    EXPECT_FALSE(bodies.At({4, 4}));
    box.SetActive(true);
    EXPECT_TRUE(bodies.At({4, 4}));
}

}  // namespace
}  // namespace engine
