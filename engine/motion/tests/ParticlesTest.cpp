#include "engine/motion/Particles.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"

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

TEST(Particles, AreDrawnInOneCallWhereTheyFly) {
    Screen screen({.width = 64, .height = 64, .headless = true});
    Painter painter;
    World world;
    Object& object = world.ActiveScene().Add("dust");
    object.GetTransform().SetPosition({32, 32});
    object.Add<Particles>([](Particles& dust) {
        dust.style = {.burst = 100, .spread = 0, .speed = {20, 20}, .size = {8, 8}, .color = Color::Hex(0xff0000)};
    });
    world.Frame(0.5);

    painter.Begin(screen);
    screen.Clear(Color::Hex(0));
    object.Get<Particles>()->Draw(painter, {});
    painter.End();
    EXPECT_EQ(painter.Cost().drawCalls, 1);
    const Image image = screen.Read();
    EXPECT_GT(image.At(32, 64 - 42)[0], 100) << "ten units up";
    EXPECT_EQ(image.At(32, 32)[0], 0);
}

}  // namespace
}  // namespace engine
