#include <gtest/gtest.h>

#include <thread>

#include "conversation_sdk/core/threads/MainThreadDispatcher.h"
#include "engine/core/World.h"

namespace kivo {
namespace {

class DispatcherTest : public testing::Test {
protected:
    void Queue(const std::string& name, const MainThreadDispatcher::Action& then = {}) {
        MainThreadDispatcher::Instance()->Enqueue([=, this] {
            done += name;
            if (then) then();
        });
    }

    engine::World world;
    std::string done;
};

TEST_F(DispatcherTest, RunsAllOfAFrameInOrder) {
    EXPECT_THROW(MainThreadDispatcher::Instance(), std::logic_error);
    MainThreadDispatcher::Initialize();
    MainThreadDispatcher::Initialize();
    std::thread([&] {
        Queue("a", [this] { Queue("c"); });
        Queue("b", [] { throw std::runtime_error("oh"); });
        MainThreadDispatcher::Instance()->Enqueue({});
    }).join();
    EXPECT_EQ(done, "");
    world.Frame(0.02);
    EXPECT_EQ(done, "ab") << "what failed leaves the rest for the next frame";
    world.Frame(0.02);
    EXPECT_EQ(done, "abc");
}

TEST_F(DispatcherTest, NoLockIsHeldWhileAnActionRuns) {
    MainThreadDispatcher::Initialize();
    Queue("a", [this] { std::thread([this] { Queue("b"); }).join(); });
    world.Frame(0.02);
    EXPECT_EQ(done, "ab");
}

TEST_F(DispatcherTest, OneThatIsAwaitedTellsItsFailure) {
    MainThreadDispatcher::Initialize();
    const auto good = MainThreadDispatcher::Instance()->EnqueueAsync([] {});
    const auto bad = MainThreadDispatcher::Instance()->EnqueueAsync([] { throw std::runtime_error("oh"); });
    const auto empty = MainThreadDispatcher::Instance()->EnqueueAsync({});
    world.Frame(0.02);
    EXPECT_TRUE(good.Get());
    EXPECT_THROW(bad.Get(), std::runtime_error);
    EXPECT_THROW(empty.Get(), std::bad_function_call);
}

}  // namespace
}  // namespace kivo
