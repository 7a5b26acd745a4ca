#include "engine/core/Signal.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

struct Owner final : Living {
    int calls = 0;
    void Count(int by) { calls += by; }
};

TEST(Signal, ARaiseCallsWhoWasThereWhenItBegan) {
    Signal<> signal;
    std::string calls;
    HandlerId last = 0;
    signal.Add([&] {
        calls += 'a';
        signal.Remove(last);
        signal.Add([&] { calls += 'n'; });
    });
    last = signal.Add([&] { calls += 'b'; });
    signal.Raise();
    EXPECT_EQ(calls, "ab");
    signal.Raise();
    EXPECT_EQ(calls, "aban");
}

TEST(Signal, SkipsTheHandlersOfTheDead) {
    Signal<int> signal;
    auto gone = std::make_unique<Owner>();
    Owner stays;
    signal.Add(*gone, &Owner::Count);
    signal.Add(stays, &Owner::Count);
    signal.Add(stays, &Owner::Count);
    gone.reset();
    signal.Raise(3);
    EXPECT_EQ(stays.calls, 6) << "the same handler may be there twice";
    signal.RemoveOf(stays);
    signal.Raise(3);
    EXPECT_EQ(stays.calls, 6);
}

TEST(SceneSignal, WhatTheSceneBoundRunsFirstAndStays) {
    SceneSignal<> signal;
    std::string calls;
    signal.Add([&] { calls += '3'; });
    signal.Bind([&] { calls += '1'; });
    signal.Bind([&] { calls += '2'; });
    signal.Raise();
    signal.RemoveAll();
    signal.Raise();
    EXPECT_EQ(calls, "12312");
}

TEST(Ref, ReadsAsEmptyOnceItsTargetIsGoneEvenIfThePlaceIsTakenAgain) {
    auto first = std::make_unique<Owner>();
    const Ref<Owner> ref = *first;
    EXPECT_EQ(ref.Get(), first.get());
    first.reset();
    const Owner second;
    EXPECT_FALSE(ref);
    EXPECT_TRUE(second.Alive());
}

TEST(RefDeathTest, UsingAnEmptyOneSaysWhatIsMissing) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    Ref<Owner> ref;
    EXPECT_DEATH(ref->Count(1), "Owner is needed that was never set");
    auto gone = std::make_unique<Owner>();
    ref = *gone;
    gone.reset();
    EXPECT_DEATH((*ref).Count(1), "Owner is needed");
}

}  // namespace
}  // namespace engine
