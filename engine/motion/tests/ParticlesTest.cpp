#include "engine/motion/Particles.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/draw/tests/DrawingTest.h"

namespace engine {
namespace {

TEST(Particles, BeginWithTheirObjectAndAskForPicturesOnlyWhileTheyFly) {
    World world;
    Object& object = world.ActiveScene().Add("stars");
    object.Add<Particles>([](Particles& stars) { stars.style = {.burst = 5, .life = {0.25f, 0.25f}}; });
    const Particles& stars = *object.Get<Particles>();
    const auto changesInAFrame = [&] {
        const std::uint64_t before = world.Changes();
        world.Frame(0.1);
        return world.Changes() - before;
    };
    EXPECT_FALSE(stars.Over());
    EXPECT_GT(changesInAFrame(), 0u);
    world.Frame(0.1);
    EXPECT_GT(changesInAFrame(), 0u) << "the picture without them is new as well";
    EXPECT_TRUE(stars.Over());
    EXPECT_EQ(changesInAFrame(), 0u);

    object.SetActive(false);
    object.SetActive(true);
    EXPECT_FALSE(stars.Over());
    object.SetActive(false);
    EXPECT_TRUE(stars.Over());
}

using ParticlesDrawingTest = DrawingTest;

TEST_F(ParticlesDrawingTest, AreDrawnInOneCallWhereTheyFly) {
    World world;
    Object& object = world.ActiveScene().Add("dust");
    object.GetTransform().SetPosition({12, 12});
    object.Add<Particles>([](Particles& dust) {
        dust.SetSprite(Picture({"w"}));
        dust.style = {.burst = 100, .spread = 0, .speed = {32, 32}, .size = {8, 8}, .color = red};
    });
    world.Frame(0.5);
    EXPECT_EQ(Show([&] { object.Get<Particles>()->Draw(*painter, white); }),
              "........\n........\n........\n........\n.r......\n........\n........\n........\n");
    EXPECT_EQ(painter->Cost().drawCalls, 1);
}

}  // namespace
}  // namespace engine
