#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/core/World.h"

namespace engine {
namespace {

class Walker final : public Component {};

class RoutineTest : public testing::Test {
protected:
    World world_;
    Walker& walker = world_.ActiveScene().Add("walker").Add<Walker>();
    std::string steps;

    void Frames(int count, double seconds = 0.1) {
        for (int i = 0; i < count; ++i) {
            steps += '|';
            world_.Frame(seconds, [this] { steps += '.'; });
        }
    }
};

TEST_F(RoutineTest, RunsToItsFirstWaitAtOnceAndGoesOnInLaterFrames) {
    walker.StartRoutine([&]() -> Routine<> {
        steps += 'a';
        co_await Seconds(0);
        steps += 'b';
        co_await Seconds(0.2);
        steps += 'c';
        co_await EndOfFrame();
        steps += 'd';
        co_await EndOfFrame();
        steps += 'e';
    });
    Frames(5);
    EXPECT_EQ(steps, "a|b.|.|c.d|.e|.");
}

TEST_F(RoutineTest, WaitsInScaledOrRealTime) {
    world_.clock.scale = 0;
    walker.StartRoutine([&]() -> Routine<> {
        co_await RealSeconds(0.2);
        steps += 'r';
        co_await Seconds(0.1);
        steps += 's';
    });
    Frames(4);
    world_.clock.scale = 1;
    Frames(1);
    EXPECT_EQ(steps, "|.|r.|.|.|s.");
}

TEST_F(RoutineTest, AwaitsOthersWithTheirResults) {
    const auto five = []() -> Routine<int> {
        co_await NextFrame();
        co_return 5;
    };
    const auto quick = [](int n) -> Routine<int> { co_return n; };
    int sum = 0;
    walker.StartRoutine([&]() -> Routine<> {
        for (int i = 0; i < 100000; ++i) sum += co_await quick(1);  // needs no stack
        sum += co_await five();
    });
    EXPECT_EQ(sum, 100000);
    Frames(1);
    EXPECT_EQ(sum, 100005);
}

TEST_F(RoutineTest, StoppedFromInsideItRunsOnToItsNextWait) {
    auto local = std::make_shared<int>(1);
    const std::weak_ptr<int> watch = local;
    walker.StartRoutine([this, local]() -> Routine<> {
        co_await NextFrame();
        walker.StopRoutines();
        steps += 'a';
        co_await NextFrame();
        steps += 'b';
    });
    local.reset();
    EXPECT_FALSE(watch.expired());
    Frames(3);
    EXPECT_EQ(steps, "|a.|.|.");
    EXPECT_TRUE(watch.expired()) << "its locals go with it";
}

TEST_F(RoutineTest, MayDestroyItsOwnerAndAwaitedRoutinesGoToo) {
    const auto inner = [&]() -> Routine<> {
        walker.GetObject().Destroy();
        steps += 'a';
        co_await NextFrame();
        steps += 'b';
    };
    walker.StartRoutine([&]() -> Routine<> {
        co_await NextFrame();
        co_await inner();
        steps += 'c';
    });
    Frames(3);
    EXPECT_EQ(steps, "|a.|.|.");
}

TEST_F(RoutineTest, AnErrorEndsOnlyTheRoutineThatMadeIt) {
    int errors = 0;
    const LogTarget former = SetLogTarget([&](LogLevel, const std::string&) { ++errors; });
    walker.StartRoutine([]() -> Routine<> {
        co_await NextFrame();
        throw std::runtime_error("spilt");
    });
    walker.StartRoutine([&]() -> Routine<> { co_await Until([&]() -> bool { throw std::runtime_error("spilt"); }); });
    walker.StartRoutine([&]() -> Routine<> {
        co_await NextFrame();
        steps += 'a';
    });
    Frames(2);
    SetLogTarget(former);
    EXPECT_EQ(errors, 2);
    EXPECT_EQ(steps, "|a.|.");
}

}  // namespace
}  // namespace engine
