/*
 * Builds short chains of curve points and checks the dots that are laid along them, their spacing,
 * direction and plane, as well as the length of single curves. A chain is linked both ways and
 * stored from the end of the path, while the dots run from its far point back to the first. The
 * pattern for the dots hangs on the last point, and buildCurve is called on the first.
 */
#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Scenes.h"
#include "lobby/spare/CurveLengthCalculator.h"
#include "lobby/spare/SimpleFieldController.h"
#include "tests/support/TestGame.h"

namespace game {

class PathTest : public testing::Test {
protected:
    TestGame game;

    void SetUp() override { SceneNode::create("registry")->add<SceneComponentProvider>(); }

    // The first one is where the path ends.
    static std::vector<Ref<LobbyCurveKP>> chain(const std::vector<Vec3>& places) {
        // Each new point takes the one before it as prevPoint and becomes its nextPoint. The list
        // must not be empty, because the pattern dot is attached to the last point.
        std::vector<Ref<LobbyCurveKP>> points;
        for (Vec3 place : places) {
            auto node = SceneNode::create("point");
            node->add<IsoObject>()->setPosition(place);
            points.push_back(node->add<LobbyCurveKP>());
            if (points.size() == 1) continue;
            points.back()->prevPoint = points[points.size() - 2];
            points[points.size() - 2]->nextPoint = points.back();
        }
        auto dot = SceneNode::create("dot");
        dot->setActive(false);
        points.back()->originalChain = dot->add<IsoObject>();
        return points;
    }
};

TEST_F(PathTest, dotsLieATileApartAndLookAhead) {
    auto points = chain({{0, 0, 0}, {4.5f, 0, 0}});
    auto dots = points[0]->buildCurve();
    ASSERT_EQ(dots.size(), 5u);
    for (int i = 0; i < 5; i++) {
        // Dots start at the far point and step back by one: 4.5, 3.5, 2.5, 1.5 and 0.5. The next
        // step would pass the end at 0, so there are five.
        EXPECT_NEAR(dots[i].object->position().x, 4.5f - float(i), 0.06f);
        EXPECT_NEAR(dots[i].object->node()->localEuler().z, 225, 0.1f) << "towards the start";
        EXPECT_EQ(dots[i].plane, PlaneType::WATER);
    }
    EXPECT_FALSE(points[0]->node()->isActive());
}

TEST_F(PathTest, runsSmoothlyThroughItsPointsAndKnowsWhatLiesBelow) {
    auto points = chain({{0, 0, 0}, {5, 0, 0}, {5, 5, 0}});
    points[1]->planeChange = PlaneType::GROUND; // seen from the end of the chain
    auto dots = points[0]->buildCurve();
    int changes = 0;
    for (size_t i = 1; i < dots.size(); i++) {
        // The bend at the middle point must not squeeze or stretch the steps.
        EXPECT_NEAR(distance(dots[i].object->position(), dots[i - 1].object->position()), 1, 0.02f);
        changes += dots[i].plane != dots[i - 1].plane;
    }
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(dots.back().plane, PlaneType::GROUND);
}

TEST_F(PathTest, aFieldReplacesItsPath) {
    auto field = SceneNode::create("field")->add<SimpleFieldController>();
    field->curveKP = chain({{0, 0, 0}, {3.5f, 0, 0}})[0];
    field->buildPath();
    field->buildPath();
    game.frames(2);
    EXPECT_EQ(field->path().size(), 4u);
    // The two points and the pattern also carry an IsoObject but aren't among those found, so 4 is
    // the dots of one path. Two builds left standing would give 8.
    EXPECT_EQ(Scenes::findAll<IsoObject>().size(), 4u) << "no dot of the first one is left";
}

TEST_F(PathTest, measuresACurve) {
    auto ruler = SceneNode::create("ruler")->add<CurveLengthCalculator>();
    // The four places are the control points of a cubic curve. Evenly spaced on a line they give a
    // straight stretch of length 3. The second set approximates a quarter of the unit circle,
    // whose length is half of pi, about 1.5708.
    EXPECT_NEAR(ruler->length({Vec2(0, 0), {1, 0}, {2, 0}, {3, 0}}), 3, 0.001f);
    // Nearly a quarter of a circle.
    EXPECT_NEAR(ruler->length({Vec2(1, 0), {1, 0.5523f}, {0.5523f, 1}, {0, 1}}), 1.5708f, 0.002f);
}

}
