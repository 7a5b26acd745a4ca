#include "engine/app/SecondStart.h"

#include <future>

#include "engine/data/FolderLock.h"
#include "engine/data/tests/TemporaryFolder.h"

namespace engine {
namespace {

TEST(SecondStart, FindsTheAppThatIsOpenAndHasAWindow) {
    const TemporaryFolder data;
    EXPECT_FALSE(SecondStart::WakeFirst(data / "none yet"));
    EXPECT_FALSE(SecondStart::WakeFirst(data)) << "nobody uses the folder";

    const FolderLock lock(data, "");
    SecondStart first(data);
    EXPECT_FALSE(first.Noticed());
    auto second = std::async(std::launch::async, [&] { return SecondStart::WakeFirst(data); });
    while (!first.Noticed()) std::this_thread::yield();
    EXPECT_TRUE(second.get());
    EXPECT_FALSE(SecondStart::WakeFirst(data)) << "the first app doesn't look";
}

TEST(SecondStart, OfTwoThatBeginAtTheSameMomentOneRuns) {
    const TemporaryFolder data;
    SecondStart first(data);
    std::optional<FolderLock> lock;
    const auto run = [&] {
        if (!lock) lock.emplace(data, "");  // the other one was a little faster
        return FolderLock(data, "in use"), 1;
    };
    auto second = std::async(std::launch::async, [&] { return SecondStart::RunOnce(data, run); });
    while (!first.Noticed()) std::this_thread::yield();
    EXPECT_EQ(second.get(), 0);
    lock.reset();
    EXPECT_EQ(SecondStart::RunOnce(data, [] { return 1; }), 1);
}

}  // namespace
}  // namespace engine
