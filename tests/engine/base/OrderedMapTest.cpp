#include "engine/base/OrderedMap.h"

#include <gtest/gtest.h>

namespace engine {

using Map = OrderedMap<std::string, int>;

std::string keys(const Map& map) {
    std::string result;
    for (auto& [key, value] : map) result += key;
    return result;
}

TEST(OrderedMap, walksInOrderOfInsertion) {
    Map map{{"z", 1}, {"a", 2}, {"m", 3}};
    int& a = map["a"];
    map["z"] = 10; // keeps its place
    map["b"] = 4;
    EXPECT_EQ(keys(map), "zamb");
    EXPECT_EQ(&a, &map.at("a"));

    EXPECT_TRUE(map.erase("a"));
    EXPECT_FALSE(map.erase("a"));
    map["a"] = 5; // comes anew at the end
    EXPECT_EQ(keys(map), "zmba");
    EXPECT_FALSE(map.emplace("m", 7).second);
    EXPECT_EQ(map.find("m")->second, 3);
    EXPECT_EQ(map.find("x"), map.end());
    EXPECT_THROW(map.at("x"), std::out_of_range);

    map.erase(map.begin()->first); // a key out of the map itself
    for (auto i = map.begin(); i != map.end();) i = i->second == 4 ? map.erase(i) : std::next(i);
    EXPECT_EQ(keys(map), "ma");
}

TEST(OrderedMap, copiesAreTheirOwn) {
    Map map{{"b", 1}, {"a", 2}}, copy = map;
    EXPECT_EQ(copy, map);
    copy["b"] = 5;
    copy.erase("a");
    EXPECT_EQ(map.at("b"), 1);
    EXPECT_EQ(map.at("a"), 2);
    Map moved = std::move(map);
    moved["c"] = 3;
    EXPECT_EQ(keys(moved), "bac");
    EXPECT_NE(moved, (Map{{"a", 2}, {"b", 1}, {"c", 3}})); // the order counts
}

}
