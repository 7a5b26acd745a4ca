#include <gtest/gtest.h>

#include "foundation/containers/OptionsByKey.h"
#include "foundation/containers/SelfOrganizingStack.h"
#include "foundation/log/tests/LogLines.h"

namespace foundation {
namespace {

TEST(OptionsByKey, FallsBackToItsDefault) {
    OptionsByKey<std::string, char> options{.options = {{"eu", 'A'}, {"eu", 'B'}}};
    EXPECT_EQ(options.TryGetValue("eu"), 'A');
    EXPECT_EQ(options.TryGetValue("us"), std::nullopt);
    options.defaultValue = 'D';
    EXPECT_EQ(options.TryGetValue("us"), 'D');
}

class SelfOrganizingStackTest : public testing::Test {
protected:
    SelfOrganizingStackTest() {
        for (int i : {1, 2, 3, 2}) stack.Push(i);
    }
    std::vector<int> Elements() const {
        std::vector<int> all;
        stack.ForEach([&](int element) { all.push_back(element); });
        return all;
    }

    SelfOrganizingStack<int> stack;
    LogLines lines;
};

TEST_F(SelfOrganizingStackTest, IsReadAndThinnedOutAnywhere) {
    EXPECT_EQ(stack.Get(0), 1);
    EXPECT_EQ(stack.IndexOf(2), 1);
    EXPECT_EQ(stack.IndexOf(9), -1);
    EXPECT_TRUE(stack.Remove(2));
    EXPECT_FALSE(stack.Remove(9));
    EXPECT_EQ(Elements(), (std::vector{1, 3, 2}));
    EXPECT_TRUE(stack.RemoveAt(0));
    EXPECT_EQ(stack.Pop(), 2);
    EXPECT_EQ(stack.RemoveAll([](int element) { return element == 3; }), 1);
    EXPECT_TRUE(stack.IsEmpty());
}

TEST_F(SelfOrganizingStackTest, SaysWhatCannotBe) {
    EXPECT_FALSE(stack.RemoveAt(-1));
    EXPECT_FALSE(stack.RemoveAt(4));
    stack.Clear();
    EXPECT_EQ(stack.TryPop(), std::nullopt);
    const std::string head = "LOG: foundation::SelfOrganizingStack | ";
    EXPECT_EQ(lines.Take(), (Lines{head + "Index (-1) cannot be less than 0.",
                                   head + "Index (4) cannot be more than the count.", head + "Stack is empty."}));
    EXPECT_THROW(stack.Pop(), std::logic_error);
}

TEST_F(SelfOrganizingStackTest, MayShrinkWhileItIsWalked) {
    std::vector<int> visited;
    stack.For([&](int index, int element) {
        visited.push_back(element);
        stack.RemoveAt(index);
    });
    EXPECT_EQ(visited, (std::vector{1, 3}));
}

}  // namespace
}  // namespace foundation
