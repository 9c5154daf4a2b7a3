/*
 * Checks how a figure follows a list of points: it walks from one to the next, turns on its way or
 * on the spot depending on the angle, and waves at the end. The fixture gives it a body and an
 * animator with states to idle, turn and wave; each test adds points and lets time run. The
 * expected places and headings follow from the walking speed and the length of the turn clip.
 */
#include "lobby/spare/IsoAliveWaypointTweener.h"

#include "engine/motion/Animator.h"
#include "tests/support/TestGame.h"

namespace game {

// A figure at the origin that looks along x: heading 45.
class WaypointTweenerTest : public testing::Test {
protected:
    WaypointTweenerTest() {
        using Kind = Controller::Kind;
        using enum Controller::Test;
        auto clip = new Clip;
        clip->name = "Captain_TurnRight";
        // The turn on the spot is measured against this one second.
        clip->length = 1;
        auto* controller = new Controller;
        controller->parameters = {{"walk", Kind::Bool}, {"cancel"}, {"wave"}, {"turn_left"}, {"turn_right"}};
        controller->layers = {
            {.states = {{.name = "idle"}, {.name = "turn", .clip = clip}, {.name = "wave", .seconds = 10}},
             .transitions = {{.to = "turn", .when = {{"turn_right", On}}},
                             {.to = "wave", .when = {{"wave", On}}}}}};
        walker = figure->add<IsoAliveWaypointTweener>();
        walker->animator = figure->add<Animator>();
        walker->animator->setController(controller);
        walker->rotateableBody = SceneNode::create("Body", figure);
        walker->rotateableBody->setLocalEuler({0, 45, 0});
    }
    void addPoint(Vec3 place) {
        // Points are walked in the order in which they are added.
        walker->points.push_back(SceneNode::create("Point"));
        walker->points.back()->setPosition(place);
    }
    bool waves() { return walker->animator->state().is("wave"); }
    float heading() { return walker->rotateableBody->localEuler().y; }

    TestGame game;
    Ref<SceneNode> figure = SceneNode::create("Figure");
    Ref<IsoAliveWaypointTweener> walker;
};

TEST_F(WaypointTweenerTest, wavesAtOnceWhereThereIsNowhereToGo) {
    game.frames(2);
    EXPECT_TRUE(waves());
}

TEST_F(WaypointTweenerTest, turnsOnItsWayToWhatLiesAhead) {
    addPoint({2, 0, 0});
    addPoint({2, 0, -2}); // a right angle would be too much, so a little less
    // The corner at (2, 0, 0) asks for a turn of 90, from heading 45 to 135, which this limit
    // still lets the figure make while walking.
    walker->maxNonAnimatigRotationAngle = 91;
    game.seconds(1);
    EXPECT_NEAR(figure->position().x, 1.33, 0.1) << "two units take a second and a half";
    EXPECT_TRUE(walker->animator->getBool("walk"));
    // At 1.6 seconds the corner, reached at 1.5, lies behind. All 4 units take 3 seconds, so at
    // 3.1 the figure has arrived.
    game.seconds(0.6);
    EXPECT_GT(heading(), 45);
    game.seconds(1.5);
    EXPECT_TRUE(waves());
    EXPECT_NEAR(heading(), 135, 0.5);
    EXPECT_NEAR(figure->position().z, -2, 0.01);
    EXPECT_FALSE(walker->animator->getBool("walk"));
}

TEST_F(WaypointTweenerTest, turnsOnTheSpotToWhatLiesBehind) {
    addPoint({-2, 0, 0});
    game.seconds(0.5);
    EXPECT_EQ(figure->position(), Vec3()) << "it still turns";
    // At 0.9 seconds the half turn from 45 to 225, which took 0.75, is over and the walk has
    // begun.
    game.seconds(0.4);
    EXPECT_NEAR(heading(), 225, 0.5) << "three quarters of its clip";
    EXPECT_LT(figure->position().x, 0);
}

}
