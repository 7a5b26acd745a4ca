#include "engine/data/OrderedMap.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

using Map = OrderedMap<std::string, int>;

TEST(OrderedMap, KeepsOrderAndFindsWhatMovedUp) {
    Map map;
    map.Add("b", 1);
    map["a"] = 2;
    map["c"] = 3;
    map["b"] = 4;
    EXPECT_EQ(map, (Map{{"b", 4}, {"a", 2}, {"c", 3}}));

    EXPECT_TRUE(map.Remove("a"));
    EXPECT_FALSE(map.Remove("a"));
    EXPECT_EQ(map.At("c"), 3);
    EXPECT_EQ(map.TryGetValue("a"), nullptr);
    EXPECT_EQ(map.Keys(), (std::vector<std::string>{"b", "c"}));
    EXPECT_EQ(map.Values(), (std::vector{4, 3}));

    map.Clear();
    EXPECT_FALSE(map.ContainsKey("c"));
    map.Add("c", 5);
    EXPECT_EQ(map, (Map{{"c", 5}}));
}

TEST(OrderedMap, RefusesToAddAKeyTwice) {
    Map map{{"a", 1}};
    EXPECT_THROW(map.Add("a", 2), std::invalid_argument);
    EXPECT_EQ(map, (Map{{"a", 1}}));
    EXPECT_THROW(map.At("b"), std::out_of_range);
}

TEST(OrderedMap, AListMayHoldAKeyTwice) {
    const Map map{{"a", 1}, {"b", 2}, {"a", 3}};
    EXPECT_EQ(map.Count(), 3u);
    EXPECT_EQ(map.At("a"), 3);
}

}  // namespace
}  // namespace engine
