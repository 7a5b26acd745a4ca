#include "foundation/helpers/Extensions.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/show/Group.h"
#include "foundation/helpers/EventTimer.h"

namespace foundation {
namespace {

using namespace Extensions;

class WaitsTest : public testing::Test {
protected:
    struct Owner final : engine::Component {};

    engine::World world;
    Owner& owner = world.ActiveScene().Add("owner").Add<Owner>();
    std::string steps;

    Action Note(char step) {
        return [this, step] { steps += step; };
    }
    /// What happened in the call and in each frame after it: "a||b" is one step at once and one in the second frame.
    std::string Frames(int count, double seconds = 0.1) {
        for (int i = 0; i < count; ++i) {
            steps += '|';
            world.Frame(seconds);
        }
        return std::exchange(steps, {});
    }
};

TEST_F(WaitsTest, ActAtTheirMoment) {
    Delay(owner, 0, Note('a'));
    Delay(owner, 0.2, Note('b'));
    Delay(owner, 0, {});
    EXPECT_EQ(Frames(3), "|a|b|");

    DelayByFrames(owner, 0, Note('a'));
    DelayByFrame(owner, Note('b'));
    DelayByFrames(owner, 3, Note('c'));
    EXPECT_EQ(Frames(3), "a|b||c");

    FrameByFrameOperation(owner, {Note('a'), {}, Note('c')});
    EXPECT_EQ(Frames(3), "|a||c");
}

TEST_F(WaitsTest, WaitForAPredicate) {
    bool ready = true;
    WaitUntilPredicate(
        owner, [&] { return ready; }, Note('a'));
    WaitUntilPredicate(
        owner, 0.2, [&] { return ready; }, Note('b'));
    EXPECT_EQ(Frames(1), "b|a");

    ready = false;
    WaitUntilPredicate(
        owner, 0.2, [&] { return ready; }, Note('c'));
    world.clock.scale = 0;  // it waits in real time
    Frames(2);
    ready = true;
    EXPECT_EQ(Frames(3), "||c|");
}

TEST_F(WaitsTest, ATimerTicksUntilItsTimeIsUsedUp) {
    Timer(owner, 3, 1, Note('t'), Note('d'));
    EXPECT_EQ(Frames(4, 1), "|t|t|td|");
    Timer(owner, 0.3f, 0.1, Note('t'), Note('d'));
    EXPECT_EQ(Frames(5), "|t|t|t|td|");
    Timer(owner, 0, 1, Note('t'), Note('d'));
    EXPECT_EQ(Frames(1), "d|");
}

TEST_F(WaitsTest, EndWithTheirOwner) {
    Delay(owner, 0.1, Note('a'));
    owner.GetObject().Destroy();
    EXPECT_EQ(Frames(3), "|||");
}

TEST_F(WaitsTest, AnEventTimerRepeatsUntilSwitchedOff) {
    EventTimer& timer = owner.GetObject().Add<EventTimer>([&](EventTimer& added) {
        added.time = 0.2;
        added.EventRef.Bind(Note('a'));
    });
    EXPECT_EQ(Frames(5), "|||a||a");  // it starts in the first frame
    timer.GetObject().SetActive(false);
    timer.GetObject().SetActive(true);
    EXPECT_EQ(Frames(3), "|||");
}

TEST(Extensions, RearrangeLists) {
    const std::vector<Pair<std::string, int>> pairs{{"a", 1}, {"b", 2}, {"a", 3}};
    const auto map = ToDict(pairs);
    EXPECT_EQ(map, (engine::OrderedMap<std::string, int>{{"a", 1}, {"b", 2}}));
    EXPECT_EQ(*TryGetKey(map, 2), "b");
    EXPECT_EQ(TryGetKey(map, 3), nullptr);
    EXPECT_EQ(Split(pairs).b, (std::vector{1, 2, 3}));

    std::queue<int> queue({1, 2, 3});
    EXPECT_EQ(CycleQueue(queue), 1);
    EXPECT_EQ(queue.front(), 2);
    EXPECT_EQ(queue.back(), 1);
}

TEST(Extensions, WriteDatesAndSignatures) {
    using namespace std::chrono;
    EXPECT_EQ(ToDatabaseFormat(2024y / March / 7, true), "2024-03-07");
    EXPECT_EQ(ToDatabaseFormat(year(987) / December / 31, false), "09871231");
    EXPECT_EQ(GenerateHMACSHA256("The quick brown fox jumps over the lazy dog", "key"), "f7bc83f430538424");
}

TEST(Extensions, KnowAnEmailAddress) {
    for (const char* good :
         {"ada@example.com", "a.b+c_d-e@mail.example.co.il", "o'neil@example.org", "\u05d0@\u05d1.com"})
        EXPECT_TRUE(IsEmailAddress(good)) << good;
    for (const char* bad :
         {"", "ada", "@example.com", "ada@", "ada@@example.com", "a b@example.com", ".ada@example.com",
          "ada..b@example.com", "ada@example.", "Ada <ada@example.com>", "ada@example.com "})
        EXPECT_FALSE(IsEmailAddress(bad)) << bad;
    EXPECT_FALSE(IsEmailAddress(std::string(100000, 'a') + "@example.com"));
}

}  // namespace
}  // namespace foundation
