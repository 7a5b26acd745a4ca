#include "hub/spaces/SpaceStack.h"

#include <gtest/gtest.h>

namespace hub {
namespace {

TEST(SpaceStackTest, LeadsInAndBack) {
    SpaceStack stack;
    EXPECT_EQ(stack.Current(), "");
    stack.Return();
    const struct {
        const char *walk, *into;  // none: back
    } steps[] = {{"hall", "hall"},
                 {"", "hall"},
                 {"playground", "playground"},
                 {"playground", "playground"},
                 {"hut", "hut"},
                 {"", "playground"},
                 {"hut", "hut"},
                 {"hall", "hall"},
                 {"", "hall"}};
    for (const auto& [walk, into] : steps) {
        *walk ? stack.Enter(walk) : stack.Return();
        EXPECT_EQ(stack.Current(), into) << walk;
    }
}

}  // namespace
}  // namespace hub
