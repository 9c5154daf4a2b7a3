/*
 * Checks routes over small fields written as text, and the record of which tiles are taken. A
 * route is a list of tiles where the walker starts, changes direction or ends, and the fixture
 * turns it into a string for comparison. Things placed on the field and clouds change the way, so
 * several tests ask for the same route before and after such a change.
 */
#include "lobby/field/RouteBuilder.h"

#include "tests/support/TestGame.h"

namespace game {

namespace {

struct RouteBuilderTest : testing::Test {
    TestGame engine;
    // The first row is y = 0 and x counts along it, so (4, 3) is a w tile.
    FieldTiles tiles{"bbbbbb\n"
                     "bwwwwb\n"
                     "bbbbwb\n"
                     "bbbbwb\n"
                     "bbbbbb\n"};
    // Works on the fixture's own tiles: a test that assigns a new field to them gets routes over
    // the new one. tiles must therefore be declared first.
    RouteBuilder routes{tiles};
    Ref<IsoObject> walker = make({1, 1, 1});

    static Ref<IsoObject> make(Vec3 size, Vec3 position = {}) {
        auto object = SceneNode::create("Object")->add<IsoObject>();
        object->size = size;
        object->setPosition(position);
        return object;
    }
    std::string route(TileLight from, TileLight to) {
        std::string text;
        for (auto [x, y] : routes.buildRoute(*walker, from, to))
            text += std::to_string(x) + std::to_string(y) + " ";
        return text;
    }
};

}

TEST_F(RouteBuilderTest, goesStraightWhereNothingIsBetween) {
    EXPECT_EQ(route({0, 0}, {5, 0}), "00 50 ");
    EXPECT_EQ(route({0, 2}, {3, 4}), "02 34 ");
    EXPECT_EQ(route({2, 2}, {2, 2}), "22 ");
    // The w at (4, 3) bars the straight way, so the route dips to (4, 4). A start outside the
    // field gives no route.
    EXPECT_EQ(route({3, 3}, {5, 3}), "33 44 53 ");
    EXPECT_EQ(route({9, 9}, {5, 3}), "");
}

TEST_F(RouteBuilderTest, goesAsNearAsItCan) {
    // Fills the whole row y = 3, so nothing beyond y = 2 can be reached and the start itself is
    // the nearest tile.
    auto wall = make({6, 1, 1}, {0, 3, 0});
    tiles.place(*wall);
    EXPECT_EQ(route({0, 2}, {0, 4}), "02 ");
    tiles.free(*wall);
    EXPECT_EQ(route({0, 2}, {0, 4}), "02 04 ");
}

TEST_F(RouteBuilderTest, neverCutsACornerThatItHasToPass) {
    tiles = FieldTiles("bbb\n"
                       "bBb\n"
                       "bwb\n");
    // The B tile in the middle stays in the list although the way is straight; over b tiles it
    // would be left out.
    EXPECT_EQ(route({0, 1}, {2, 1}), "01 11 21 ");
    EXPECT_NE(route({1, 0}, {2, 1}), "10 21 ") << "not past it";
}

TEST_F(RouteBuilderTest, goesRoundThicketsAndIfItCanRoundClouds) {
    tiles = FieldTiles("bbb\n"
                       "btb\n"
                       "bbb\n");
    EXPECT_EQ(route({1, 0}, {1, 2}).size(), 9) << "by one side";
    EXPECT_FALSE(tiles.isFree({1, 1}));
    EXPECT_TRUE(tiles.isFree({1, 1}, *make({1, 1, 1}))) << "what the player put there stays";
    tiles = FieldTiles("bbb\n"
                       "bbb\n"
                       "bbb\n");
    EXPECT_EQ(route({1, 0}, {1, 2}), "10 12 ");
    int clouds = 1;
    // With clouds at 1 just the middle of the row is covered and a way round is left; with 2 all
    // of x = 0 to 2 is. The count is captured by reference, so changing it is enough.
    routes.isClouded = [&](TileLight tile) { return tile.y == 1 && std::abs(tile.x - 1) < clouds; };
    EXPECT_EQ(route({1, 0}, {1, 2}).size(), 9);
    clouds = 2;
    EXPECT_EQ(route({1, 0}, {1, 2}), "10 12 ") << "there is no other way";
}

TEST_F(RouteBuilderTest, findsThePlaceFromWhichSomethingIsSeen) {
    auto seen = routes.buildRouteToPossibleVicinity(*walker, {0, 4}, {2, 3}, -10, 10); // looking along x
    ASSERT_FALSE(seen.empty());
    // The tile next to (2, 3) along x, in the same row, so the walker has to leave its own row y =
    // 4.
    EXPECT_EQ(seen.back(), (TileLight{1, 3}));
}

TEST_F(RouteBuilderTest, eachThingHoldsItsFootprintOnce) {
    auto bench = make({2, 2, 1}, {0, 2, 0}), other = make({1, 1, 1}, {1, 3, 0});
    tiles.place(*bench);
    tiles.place(*other);
    // Placing it twice must count once, or the single free below would leave (1, 3) taken.
    tiles.place(*other);
    EXPECT_FALSE(tiles.isFree(TileLight{1, 3}));
    // Placing the moved bench again gives up its old tiles by itself: it held x 0 to 1 and now
    // holds x 2 to 3.
    bench->setPosition({2, 2, 0});
    tiles.place(*bench);
    EXPECT_TRUE(tiles.isFree(TileLight{0, 2}));
    EXPECT_FALSE(tiles.isFree(TileLight{3, 3}));
    EXPECT_TRUE(tiles.isFree({2, 2}, *bench)) << "its own place";
    EXPECT_FALSE(tiles.isFree({1, 3}, *bench));
    tiles.free(*other);
    EXPECT_TRUE(tiles.isFree(TileLight{1, 3}));
    EXPECT_EQ(tiles.findNearest({1.6f, 1}), (TileLight{1, 0}));
    EXPECT_EQ(tiles.randomInRadius({0, 2}, 9, 2), std::nullopt);
}

}
