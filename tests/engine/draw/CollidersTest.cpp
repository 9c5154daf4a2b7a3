#include "tests/support/TestEngine.h"

#include "engine/draw/Colliders.h"
#include "engine/draw/SpriteRenderer.h"

#include <gtest/gtest.h>

namespace engine {

namespace {

template<class T> Ref<T> collider(Vec3 position) {
    Ref<SceneNode> node = SceneNode::create("Touchable");
    node->setPosition(position);
    return node->add<T>();
}

using Hits = std::vector<Ref<Collider>>;

}

TEST(Colliders, hitTheNearestFirstThenTheLastDrawn) {
    TestEngine engine;
    auto far = collider<BoxCollider>({0, 0, 5}), first = collider<BoxCollider>({0, 0, 0}),
         second = collider<BoxCollider>({0, 0, 0});
    EXPECT_EQ(Colliders::at({0.4f, 0.4f}), (Hits{second, first, far}));
    first->node()->add<SpriteRenderer>()->sortingOrder = 1;
    EXPECT_EQ(Colliders::at({0, 0}), (Hits{first, second, far}));
    EXPECT_EQ(Colliders::hit({{0, 0, 9}, {0, 0, -1}}), (Hits{far, first, second})) << "from behind";
    EXPECT_EQ(Colliders::hit({{0, 0, 1}, {0, 0, 1}}), Hits{far})
        << "what lies before the ray's start isn't hit";

    first->node()->layer = 3;
    second->setEnabled(false);
    far->node()->setPosition({3, 0, 0});
    EXPECT_EQ(Colliders::at({0, 0}), Hits{first});
    EXPECT_EQ(Colliders::hit({{0, 0, -5}, {0, 0, 1}}, ~(1u << 3)), Hits{});
    EXPECT_EQ(Colliders::at({3.4f, 0}), Hits{far}) << "at once after a move";
}

TEST(Colliders, haveShapes) {
    TestEngine engine;
    auto capsule = collider<CapsuleCollider>({0, 0, 0});
    auto polygon = collider<PolygonCollider>({10, 0, 0});
    polygon->points = {{0, 0}, {2, 0}, {2, 2}, {1, 1}, {0, 2}}; // with a notch in its upper side
    polygon->node()->setLocalScale({2, 2, 1});
    polygon->node()->setEuler({0, 0, 90});
    struct Case {
        Vec2 place;
        bool isHit;
    };
    for (auto [place, isHit] : {Case{{0, 0.9f}, true},
                                {{0.4f, 0.9f}, false},
                                {{0.4f, 0}, true},
                                {{0.6f, 0}, false},
                                {{9, 1}, true},
                                {{11, 1}, false},
                                {{7, 2}, false},
                                {{7, 0.5f}, true},
                                {{9, 3}, true}})
        EXPECT_EQ(!Colliders::at(place).empty(), isHit) << place.x << ", " << place.y;
}

}
