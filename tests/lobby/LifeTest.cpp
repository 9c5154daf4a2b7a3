/*
 * Lets the island run and checks what moves, lights up or turns there without the player. The
 * tests look up nodes and things by name, let game seconds or frames pass where something has to
 * react, and read positions, angles and colours afterwards.
 */
#include "engine/draw/Camera.h"
#include "lobby/light/FXController.h"
#include "lobby/objects/IsoLocation.h"
#include "lobby/spare/IsoCameraTransformEffect.h"
#include "tests/lobby/IslandTest.h"

namespace game {

class LifeTest : public IslandTest {
protected:
    static Vec2 placeOf(const std::string& name) { return Scenes::findByName(name)->position().xy(); }
};

TEST_F(LifeTest, whatMovesStaysOnTheMapAndUpright) {
    auto sail = Scenes::findByName("Sail")->child("Body");
    Vec2 turtle = placeOf("Turtle");
    for (int i = 0; i < 200; i++) {
        game->seconds(2);
        // If a speed were divided by this zero step, the position would become NaN, and NaN fails
        // each comparison of the range check below.
        game->frames(1, 0); // the game's time may stand
        Vec2 gull = placeOf("Gull");
        EXPECT_TRUE(gull.x > -16 && gull.x < 16 && gull.y > -2 && gull.y < 14) << gull.x << " " << gull.y;
        float lean = sail->localEuler().z;
        // An angle of 355 is a lean of 5 to the other side: min(355, 5) is 5 and passes, while 180
        // stays 180 and fails.
        EXPECT_LT(std::min(lean, 360 - lean), 20) << "or it capsizes";
        if (i != 5) continue;
        EXPECT_GT(distance(placeOf("Turtle"), turtle), 1);
    }
}

TEST_F(LifeTest, theButterflyVisitsOnlyWhatIsRestored) {
    game->seconds(3);
    EXPECT_FALSE(Scenes::findByName("Butterfly") && Scenes::findByName("Butterfly")->isActiveInTree());
    field()->changeIsoStaticObjectState("hut", "sea");
    game->seconds(3);
    ASSERT_TRUE(Scenes::findByName("Butterfly"));
    EXPECT_LT(distance(placeOf("Butterfly"), thing("hut")->node()->position().xy()), 5);
}

TEST_F(LifeTest, groupsAndTheirThingsHaveTheSameStates) {
    auto island = Scenes::find<IsoLocationsHead>();
    ASSERT_TRUE(island);
    EXPECT_TRUE(island->checkCompositeObjectStates());
    // One state less in a single lantern is enough to make it differ from its group.
    thing("lantern_2")->states.pop_back();
    EXPECT_FALSE(island->checkCompositeObjectStates());
}

TEST_F(LifeTest, thePicturesOfAPlaceDarkenByNight) {
    auto place = SceneNode::create("Place")->add<IsoLocation>();
    place->spritesDefaultMaterial = new Material;
    game->frames(2);
    auto light = S::di<FXController>();
    // Going to 1 and back to 0 shows that the tint follows both ways.
    for (float night : {1.f, 0.f}) {
        light->setDayTime(night);
        Colour wanted = night ? light->objectsNightTint : light->objectsDayTint;
        EXPECT_NEAR(place->spritesDefaultMaterial->colour.r, wanted.r, 1e-5f);
    }
}

TEST_F(LifeTest, aNodeCanTurnTheCamera) {
    auto effect = SceneNode::create("Shake")->add<IsoCameraTransformEffect>();
    effect->node()->setEuler({0, 0, 4});
    game->frames(2);
    EXPECT_NEAR(Camera::main()->node()->euler().z, 4, 0.01f);
}

}
