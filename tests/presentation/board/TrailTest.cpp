/*
 * Moves a node steadily, measures the box around its trail, then waits for it to shrink.
 */
#include "presentation/board/Trail.h"

#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

TEST(Trail, showsWhereItsNodeHasJustBeen) {
    engine::TestEngine engine;
    auto trail = SceneNode::create("Trail")->add<Trail>();
    trail->width = 0.2f;
    for (int i = 0; i < 64; ++i) {
        engine.frames(1);
        trail->node()->translate({0.1f, 0, 0});
    }
    Bounds bounds = trail->bounds();
    // At 64 frames a second and 0.1 a frame, the trail is 6.4 times lifeTime long.
    EXPECT_NEAR(bounds.size().x, 0.1f * trail->lifeTime * 64, 0.15f);
    EXPECT_NEAR(bounds.size().y, 0.2f, 0.02f);
    engine.seconds(trail->lifeTime + 0.1);
    EXPECT_NEAR(trail->bounds().size().x, 0, 0.001f) << "it has caught up";
}

}
