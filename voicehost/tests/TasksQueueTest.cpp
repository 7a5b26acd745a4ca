#include "voicehost/conversation/TasksQueue.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "engine/core/World.h"
#include "engine/core/tests/LogLines.h"
#include "foundation/tests/TestApp.h"

namespace voicehost {
namespace {

class Runner final : public engine::Component {};

class TasksQueueTest : public testing::Test {
protected:
    /// A job that writes its name when it begins and when it ends.
    TasksQueue::Job Job(std::string name, double seconds = 0, bool fails = false) {
        return [=, this]() -> engine::Routine<> {
            told += name + "( ";
            if (seconds > 0) co_await engine::Seconds(seconds);
            if (fails) throw std::runtime_error("no " + name);
            told += name + ") ";
        };
    }
    void Wait(double seconds) {
        for (double passed = 0; passed < seconds; passed += 0.05) world.Frame(0.05);
    }

    engine::World world;
    Runner& runner = world.Persistent().Add("Runner").Add<Runner>();
    TasksQueue queue{runner};
    std::string told;
};

TEST_F(TasksQueueTest, RunsJobsInTurnWhateverBecomesOfThem) {
    engine::LogLines log;
    queue.EnqueueTask("a", Job("a", 0.2));
    EXPECT_TRUE(queue.IsProcessing() && queue.IsEmpty()) << "the only job runs";
    queue.EnqueueTask("b", Job("b", 0.2, true));
    queue.EnqueueTask("c", Job("c"));
    EXPECT_EQ(queue.PeekTasks(), (std::vector<std::string>{"b", "c"}));
    Wait(1);
    EXPECT_EQ(told, "a( a) b( c( c) ");
    EXPECT_EQ(log.Take(engine::LogLevel::Error), std::vector<std::string>{"Task failed: no b"});
    EXPECT_FALSE(queue.IsProcessing());

    told.clear();
    queue.EnqueueTask("d", Job("d"));
    EXPECT_EQ(told, "d( d) ") << "what needn't wait is done at once";
}

TEST_F(TasksQueueTest, ClearedItBeginsAnewBesideTheJobThatRuns) {
    queue.EnqueueTask("a", Job("a", 0.5));
    queue.EnqueueTask("b", Job("b"));
    queue.Clear();
    EXPECT_FALSE(queue.IsProcessing());
    queue.EnqueueTask("c", Job("c", 0.1));
    Wait(1);
    EXPECT_EQ(told, "a( c( c) a) ");
}

}  // namespace
}  // namespace voicehost
