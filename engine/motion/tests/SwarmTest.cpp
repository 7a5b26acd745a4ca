#include "engine/motion/Swarm.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Swarm, HoldsAsManyAsAreStillAlive) {
    for (const int frames : {1, 2, 100}) {  // a second each, whatever the frame rate
        Random random;
        const SwarmStyle style{.burst = 10, .rate = 20, .seconds = 3, .life = {1.99f, 1.99f}};
        Swarm swarm(style);
        const auto second = [&] {
            for (int i = 0; i < frames; ++i) swarm.Advance(1 / float(frames), {}, random);
            return swarm.Particles().size();
        };
        swarm.Start({}, random);
        EXPECT_EQ(swarm.Particles().size(), 10u);
        // The burst and the stream; then the stream's last two seconds; then what is left of it.
        const std::size_t expected[]{30, 40, 40, 20, 0};
        for (const std::size_t count : expected) {
            EXPECT_FALSE(swarm.Over());
            EXPECT_NEAR(double(second()), double(count), 1) << frames;
        }
        EXPECT_TRUE(swarm.Over());
    }
}

TEST(Swarm, StopsItsStreamButNotWhatFlies) {
    Random random;
    const SwarmStyle style{.rate = 100, .life = {1, 1}};
    Swarm swarm(style);
    swarm.Start({}, random);
    swarm.Advance(0.5f, {}, random);
    swarm.Stop();
    swarm.Advance(0.4f, {}, random);
    EXPECT_NEAR(double(swarm.Particles().size()), 50, 1);
    swarm.Advance(1, {}, random);
    EXPECT_TRUE(swarm.Over());
}

TEST(Swarm, ParticlesFlyFallTurnShrinkAndFade) {
    Random random;
    const SwarmStyle style{.burst = 1,
                           .life = {2, 2},
                           .direction = 90,
                           .spread = 0,
                           .speed = {100, 100},
                           .gravity = {0, -50},
                           .angle = {10, 10},
                           .spin = {80, 80},
                           .size = {20, 20},
                           .sizeAtEnd = 0.5f,
                           .color = {1, 1, 1, 1},
                           .colorAtEnd = Color{0, 1, 1, 0}};
    Swarm swarm(style);
    swarm.Start({5, 7, 0, 0}, random);
    swarm.Advance(1, {}, random);
    const Affine place = swarm.PlaceOf(swarm.Particles().front());
    const Affine expected = Affine::Placed({5, 7 + 100 - 25}, 90, {15, 15});
    for (auto part : {&Affine::a, &Affine::b, &Affine::c, &Affine::d, &Affine::tx, &Affine::ty})
        EXPECT_NEAR(place.*part, expected.*part, 1e-4);
    EXPECT_EQ(swarm.ColorOf(swarm.Particles().front()), (Color{0.5f, 1, 1, 0.5f}));
}

TEST(Swarm, TakesNoMemoryOnceItIsInFullFlight) {
    Random random;
    const SwarmStyle style{.rate = 200, .life = {0.5f, 1}};
    Swarm swarm(style);
    swarm.Start({}, random);
    for (int i = 0; i < 200; ++i) swarm.Advance(1 / 60.f, {}, random);
    const Swarm::Particle* memory = swarm.Particles().data();
    for (int i = 0; i < 1000; ++i) swarm.Advance(1 / 60.f, {}, random);
    EXPECT_EQ(swarm.Particles().data(), memory);
}

}  // namespace
}  // namespace engine
