/*
 * Exercises the list helpers on small cases: searching a pattern in a grid, comparing lists as
 * sets, building maps, filtering by type, and the growing BetterList. Much of it fixes what
 * happens with odd input, such as repeated keys, null entries and places outside the list.
 */
#include "core/spare/ArrayUtils.h"
#include "core/spare/BetterList.h"
#include "core/spare/IEnumerableExtension.h"
#include "core/util/CollectionUtils.h"

#include <gtest/gtest.h>

namespace game {

TEST(ArrayUtils, findsTheLeftmostPlaceOfAPattern) {
    std::vector<std::vector<int>> grid = {{0, 1, 0}, {1, 1, 0}, {1, 1, 1}};
    auto fits = [](int cell, int mask) { return mask == 0 || cell == mask; };
    using Pattern = std::vector<std::vector<int>>;
    using Place = ArrayUtils::MapCoordinates;
    // A Place gives the outer index first, and the smaller outer index wins: {0, 1} is found
    // before the 1 at {1, 0}.
    EXPECT_EQ(ArrayUtils::findSubArray(grid, Pattern{{1}}), (Place{0, 1}));
    EXPECT_EQ(ArrayUtils::findSubArray(grid, Pattern{{1, 1}, {0, 1}}, fits), (Place{1, 0}));
    // The sizes limit the search to the 2 by 2 corner, where the pattern doesn't fit, so the place
    // comes back unset.
    EXPECT_EQ(ArrayUtils::findSubArray(grid, 2, 2, Pattern{{1, 1}, {0, 1}}, 2, 2, fits), Place());
    EXPECT_FALSE(ArrayUtils::findSubArray(grid, Pattern(4, {1})).isValid());
}

TEST(CollectionUtils, comparesListsAsSets) {
    using List = std::vector<std::string>;
    EXPECT_TRUE(CollectionUtils::isEquals(List{"a", "a", "b"}, List{"b", "a"}));
    EXPECT_FALSE(CollectionUtils::isEquals(List{"a"}, List{"a", "b"}));
    EXPECT_FALSE(CollectionUtils::isEquals(List{"a", "b"}, List{"a"}));
    // Lists that are equal as sets need the same hash, whatever their order.
    EXPECT_EQ(IEnumerableExtension::getElementsHashCode(List{"a", "b"}),
              IEnumerableExtension::getElementsHashCode(List{"b", "a"}));
}

TEST(CollectionUtils, aRepeatedKeyKeepsItsFirstValue) {
    // The second "a" uses up the 2, which is dropped, so "b" gets 3. No value is left for "c", and
    // it stays out.
    auto map = CollectionUtils::createMap<std::string, int>({"a", "a", "b", "c"}, {1, 2, 3});
    EXPECT_EQ(map, (OrderedMap<std::string, int>{{"a", 1}, {"b", 3}}));
}

TEST(CollectionUtils, picksModelsByTheirType) {
    struct Model {
        virtual ~Model() = default;
    };
    struct Block : Model {};
    auto block = std::make_shared<Block>();
    std::vector<std::shared_ptr<Model>> models = {std::make_shared<Model>(), nullptr, block};
    EXPECT_EQ(CollectionUtils::toList<Block>(models), std::vector{block});
    // The null entry is left out even when asking for the base type.
    EXPECT_EQ(CollectionUtils::toList<Model>(models).size(), 2u);
}

TEST(BetterList, growsByDoublingAndForgivesWrongPlaces) {
    BetterList<int> list;
    for (int i = 0; i < 33; i++) list.add(i);
    EXPECT_EQ(list.capacity(), 64);
    list.clear();
    EXPECT_EQ(list.capacity(), 64);

    // Places outside the list append: 5, then 5 6. Place 1 is valid and gives 5 4 6, and removing
    // at 3 does nothing.
    list.insert(-1, 5);
    list.insert(7, 6);
    list.insert(1, 4);
    list.removeAt(3);
    EXPECT_FALSE(list.remove(9));
    EXPECT_EQ(list.toArray(), (std::vector{5, 4, 6}));
    EXPECT_TRUE(list.remove(5));
    EXPECT_EQ(list.pop(), 6);
    EXPECT_EQ(list.pop(), 4);
    // Popping an empty list gives the default value.
    EXPECT_EQ(list.pop(), 0);
}

TEST(BetterList, sortingKeepsTheOrderOfEqualItems) {
    BetterList<std::string> list;
    for (auto text : {"b2", "a1", "b1", "a2"}) list.add(text);
    // Compares first letters only, so "b2" has to stay ahead of "b1".
    list.sort([](const std::string& a, const std::string& b) { return a[0] - b[0]; });
    EXPECT_EQ(list.toArray(), (std::vector<std::string>{"a1", "a2", "b2", "b1"}));
}

}
