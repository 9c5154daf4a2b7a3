/*
 * Places boxes in an IsoWorld and checks where their nodes land on the screen and in which order
 * they are drawn. Setting a position moves the node in x and y at once, while the depth in z is
 * only worked out when a frame runs, so the tests call frames() before they ask for an order.
 * Positions count in tiles from a box's lowest corner, and greater x or y lies farther back.
 */
#include "engine/draw/IsoWorld.h"

#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/draw/Camera.h"
#include "engine/draw/IsoObject.h"
#include "engine/scene/Scenes.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace engine {

namespace {

struct IsoWorldTest : testing::Test {
    // Has to stand before world: members are built in this order, and making the world already
    // creates a scene node.
    TestEngine engine;
    Ref<IsoWorld> world = makeWorld();

    static Ref<IsoWorld> makeWorld() {
        auto world = SceneNode::create("Island")->add<IsoWorld>();
        world->tileSize = world->tileHeight = 0.6f;
        return world;
    }
    static Ref<IsoObject> put(const std::string& name, Vec3 position, Vec3 size = {1, 1, 1}) {
        auto object = SceneNode::create(name)->add<IsoObject>();
        object->size = size;
        object->setPosition(position);
        return object;
    }
    // From the farthest to the nearest.
    static std::string order() {
        // The depth is negated because a greater z is farther away, so an ascending sort begins
        // with the farthest.
        std::vector<std::pair<float, std::string>> found;
        for (auto& object : Scenes::findAll<IsoObject>())
            found.emplace_back(-object->node()->position().z, object->node()->name);
        std::ranges::sort(found);
        std::string names;
        for (auto& [z, name] : found) names += name;
        return names;
    }
};

}

TEST_F(IsoWorldTest, turnsTilesIntoPlacesAndBack) {
    // With tiles of 0.6, x is (3 - 1) * 0.6 * cos 30° = 1.0392 and y is (3 + 1) * 0.6 / 2 = 1.2.
    // Each level of height adds another 0.6 to y.
    EXPECT_LT(distance(world->toScreen({3, 1, 0}), {1.0392f, 1.2f}), 1e-3f);
    EXPECT_LT(distance(world->toScreen({3, 1, 2}), {1.0392f, 2.4f}), 1e-3f);
    for (Vec3 iso : {Vec3(3, 1, 0), Vec3(-2.5f, 7, 1), Vec3(0, 0, -1)})
        EXPECT_LT(distance(world->toIso(world->toScreen(iso), iso.z), iso), 1e-4f);

    auto camera = SceneNode::create("Camera");
    camera->tag = "MainCamera";
    camera->setPosition({2, 1, -10});
    camera->add<Camera>()->size = 3.6f;
    Input::simulate().press({740, 460});
    engine.frames(1);
    // The camera looks at (2, 1), and the press lies one unit to the right of that and one above.
    // The place found at height 1 has to lead back to the same point.
    EXPECT_LT(distance(world->toScreen(world->pointer(1)), {3, 2}), 1e-3f);
}

TEST_F(IsoWorldTest, drawsWhatLiesBehindFirst) {
    put("a", {0, 0, 0}, {3, 1, 1}); // long, in front
    put("b", {1, 1, 0});
    put("c", {2, 3, 0});
    put("d", {0, 1, 0}, {1, 4, 1}); // beside b and c, drawn out to the back
    engine.frames(1);
    EXPECT_EQ(order(), "cbda");
    auto top = put("t", {2, 3, 1}); // stands on c
    engine.frames(1);
    EXPECT_EQ(order(), "ctbda");
    // Three boxes are nearer than t, and each is worth 0.1; the nearest one has 0.
    EXPECT_FLOAT_EQ(top->node()->position().z, 0.3f);

    top->setPosition({-1, 0, 0});
    EXPECT_LT(distance(top->node()->position().xy(), world->toScreen({-1, 0, 0})), 1e-4f); // at once
    engine.frames(1);
    EXPECT_EQ(order(), "cbdat");
    top->setEnabled(false);
    top->setPosition({5, 5, 0});
    engine.frames(1);
    // At (5, 5) it would be the farthest, but a disabled object isn't sorted and keeps the 0 it
    // had as the nearest.
    EXPECT_FLOAT_EQ(top->node()->position().z, 0);
}

TEST_F(IsoWorldTest, findsAnOrderForBoxesInARing) {
    put("a", {0, 0, 0}, {3, 1, 1});
    put("b", {2, 0.5f, 1}, {1, 3, 1}); // above a
    put("c", {0, 1, 0.5f}, {3, 1, 2}); // behind a, runs through b
    engine.frames(1);
    // Boxes that run through each other have no right order, so this only asks that the sorting
    // ends and loses none.
    EXPECT_EQ(order().size(), 3u);
}

TEST_F(IsoWorldTest, aKeptObjectWaitsForTheNextWorld) {
    auto object = put("a", {1, 0, 0});
    destroyNow(world->node());
    object->setPosition({2, 0, 0});
    engine.frames(1);
    EXPECT_LT(distance(object->node()->position().xy(), {0.5196f, 0.3f}), 1e-3f);
    makeWorld();
    // The same value once more: now that there is a world again, the node must stand where tile
    // (2, 0) is.
    object->setPosition({2, 0, 0});
    EXPECT_LT(distance(object->node()->position().xy(), {1.0392f, 0.6f}), 1e-3f);
}

}
