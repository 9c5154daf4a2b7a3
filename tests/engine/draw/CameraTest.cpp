#include "tests/support/TestEngine.h"

#include "engine/draw/Camera.h"

#include <gtest/gtest.h>

namespace engine {

namespace {

void expectNear(Vec3 a, Vec3 b, float by = 1e-3f) {
    EXPECT_LT(distance(a, b), by) << a.x << " " << a.y << " " << a.z << " isn't " << b.x << " " << b.y << " "
                                  << b.z;
}

Ref<Camera> makeCamera(Vec3 position) {
    Ref<SceneNode> node = SceneNode::create("Camera");
    node->tag = "MainCamera";
    node->setPosition(position);
    return node->add<Camera>();
}

}

TEST(Camera, turnsWorldIntoScreenAndBack) {
    TestEngine engine; // 1280 x 720
    Ref<Camera> camera = makeCamera({2, 1, -10});
    camera->size = 3.6f; // 100 pixels a unit
    expectNear(camera->worldToScreen({2, 1, 0}), {640, 360, 10});
    expectNear(camera->worldToScreen({3, 2, 5}), {740, 460, 15});
    expectNear(camera->worldToViewport({2 - 6.4f, 1 - 3.6f, 0}), {0, 0, 10});
    expectNear(camera->viewportToWorld({1, 1, 10}), {8.4f, 4.6f, 0});
    expectNear(camera->ray({740, 460}).atZ(4), {3, 2, 4});

    camera->viewport = {0.5f, 0, 0.5f, 0.5f};
    expectNear(camera->worldToScreen({2, 1, 0}), {960, 180, 10});

    camera->viewport = {0, 0, 1, 1};
    camera->node()->setEuler({0, 0, 90});
    expectNear(camera->worldToScreen({3, 1, 0}), {640, 260, 10});
}

TEST(Camera, showsFarThingsSmallerWithPerspective) {
    TestEngine engine;
    Ref<Camera> camera = makeCamera({0, 0, -10});
    camera->orthographic = false;
    camera->fieldOfView = 90;
    expectNear(camera->worldToScreen({10, 0, 0}), {1000, 360, 10});
    expectNear(camera->worldToScreen({10, 0, 10}), {820, 360, 20});
    expectNear(camera->screenToWorld({820, 360, 20}), {10, 0, 10});
    expectNear(camera->ray({1000, 720}).atZ(-5), {5, 5, -5}, 0.01f);
    expectNear(camera->ray({640, 360}).atZ(-20), camera->ray({640, 360}).origin); // behind it
}

TEST(Camera, isFoundByTagAndOrder) {
    TestEngine engine;
    EXPECT_FALSE(Camera::main());
    Ref<Camera> first = makeCamera({}), second = makeCamera({}), third = makeCamera({});
    first->node()->tag = "";
    first->depth = 1;
    EXPECT_EQ(Camera::main(), second);
    EXPECT_EQ(Camera::all(), (std::vector{second, third, first}));
    second->node()->setActive(false);
    EXPECT_EQ(Camera::main(), third);
    third->setEnabled(false);
    EXPECT_FALSE(Camera::main());
    EXPECT_EQ(Camera::all(), std::vector{first});
}

}
