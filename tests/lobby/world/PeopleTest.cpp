/*
 * Sends the captain over the island with a tap, and checks that he walks there in his own time,
 * which way he faces in the end and that a new start finds him on the same tile.
 */
#include "engine/draw/IsoWorld.h"
#include "tests/lobby/world/IslandTest.h"

namespace game {

class PeopleTest : public IslandTest {
protected:
    static Ref<IsoAlive> person(const std::string& name) {
        return field()->getIsoFieldObjectByName(name).as<IsoAlive>();
    }
    // Taps the middle of the tile: {8, 5} becomes the point 8.5, 5.5, away from its neighbours.
    static void tap(TileLight tile) {
        field()->clickTileOrNothing(
            Scenes::find<IsoWorld>()->toScreen({float(tile.x) + 0.5f, float(tile.y) + 0.5f, 0}));
    }
};

TEST_F(PeopleTest, theCaptainGoesWhereThePlayerTapsAndIsThereAtTheNextStart) {
    tap({8, 5});
    game->seconds(1);
    // After one second he must still be on his way, so he walks and doesn't jump.
    EXPECT_FALSE(person("captain")->getTile() == (TileLight{8, 5}));
    game->seconds(9);
    EXPECT_TRUE(person("captain")->getTile() == (TileLight{8, 5}));
    EXPECT_NEAR(person("captain")->heading(), 180, 0.1);
    start();
    EXPECT_TRUE(person("captain")->getTile() == (TileLight{8, 5}));
    EXPECT_TRUE(errors.empty()) << errors[0];
}

}
