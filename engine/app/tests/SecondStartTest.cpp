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

}  // namespace
}  // namespace engine
