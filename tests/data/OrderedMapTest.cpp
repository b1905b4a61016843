/*
 * Checks that OrderedMap iterates in the order of insertion, and that its copies and entries stay
 * valid when the original goes or the map grows.
 */
#include "data/OrderedMap.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::Pair;

TEST(OrderedMapTest, AKeyKeepsItsFirstPlaceUntilItIsRemoved) {
    OrderedMap<std::string, int> map{{"tea", 1}, {"bun", 2}, {"cake", 3}};
    map.Set("tea", 4);
    EXPECT_FALSE(map.Add("bun", 5));
    EXPECT_THAT(map, ElementsAre(Pair("tea", 4), Pair("bun", 2), Pair("cake", 3)));

    EXPECT_TRUE(map.Remove("tea"));
    EXPECT_FALSE(map.Remove("tea"));
    map.RemoveIf([](const auto& entry) { return entry.second == 3; });
    // A removed key comes back at the end, and its value starts from 0, so the increment gives 1.
    ++map["tea"];
    EXPECT_THAT(map, ElementsAre(Pair("bun", 2), Pair("tea", 1)));
    EXPECT_EQ(map.IndexOf("tea"), 1);
    EXPECT_EQ(map.IndexOf("cake"), -1);
}

TEST(OrderedMapTest, CopiesOutliveTheirOriginalAndEntriesDoNotMove) {
    auto original = std::make_unique<OrderedMap<std::string, int>>();
    original->Set("tea", 1);
    OrderedMap<std::string, int> copy;
    copy = *original;
    original.reset();

    // The address has to survive both a thousand insertions and the move of the whole map.
    const int* tea = copy.Find("tea");
    for (int i = 0; i < 1000; ++i) copy.Set(std::to_string(i), i);
    const auto moved = std::move(copy);
    EXPECT_EQ(moved.Find("tea"), tea);
    EXPECT_EQ(moved.Get("tea"), 1);
}
