/*
 * Checks two small things that move by themselves: sparks that play at irregular pauses, and a
 * fish that keeps to the right edge of the screen. The game is started with content because the
 * sparks need a real controller and clip.
 */
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/settings/DeviceStatus.h"
#include "engine/assets/Assets.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Controller.h"
#include "lobby/light/FishLandscapePosition.h"
#include "lobby/light/SparkController.h"
#include "tests/support/TestGame.h"

namespace game {

// What moves by itself around the island.
class SmallLifeTest : public testing::Test {
protected:
    TestGame game{TestGame::withContent()};

    void SetUp() override { SceneNode::create("registry")->add<SceneComponentProvider>(); }
};

TEST_F(SmallLifeTest, sparksComeAtIrregularWholeSeconds) {
    auto node = SceneNode::create("sparks");
    // The node sleeps until the animator and its clips are set, so the controller doesn't wake
    // half filled.
    node->setActive(false);
    auto sparks = node->add<SparkController>();
    sparks->sparkAnimator = node->add<Animator>();
    sparks->sparkAnimator->setController(Assets::load<Controller>("animators/fish"));
    sparks->sparkAnimations = {Assets::load<Clip>("animators/fish_jump")};
    node->setActive(true);
    std::set<int> pauses;
    int last = 0;
    bool wasPlaying = false;
    for (int frame = 0; frame < 64 * 60; frame++) {
        game.frames(1);
        bool isPlaying = sparks->sparkAnimator->state(0).is("fish_jump");
        // Only the first frame of a jump counts. The pause runs from the start before it, or from
        // frame 0 for the first, at 64 frames to a second. Adding 4 forgives a start up to four
        // frames early: 188 frames give 192 / 64 = 3.
        if (isPlaying && !std::exchange(wasPlaying, true))
            pauses.insert((frame - std::exchange(last, frame) + 4) / 64);
        wasPlaying = isPlaying;
    }
    EXPECT_EQ(pauses, (std::set{3, 4, 5}));
}

TEST_F(SmallLifeTest, theFishStaysAtTheRightEdgeOfAWideScreen) {
    auto device = ComponentProvider::registerInSingleScope<DeviceStatus>();
    auto camera = SceneNode::create("camera")->add<Camera>();
    camera->node()->tag = "MainCamera";
    camera->size = 3;
    auto fish = SceneNode::create("fish");
    fish->setLocalPosition({0, 2, 0});
    fish->add<FishLandscapePosition>()->fish = fish;
    game.frames(3);
    // The camera's size is half the height it sees, so the edge lies at 3 * width / height: 5.33
    // on a screen of 1280 by 720.
    EXPECT_NEAR(fish->localPosition().x, 3 * Screen::size().x / Screen::size().y, 0.01f);
    EXPECT_EQ(fish->localPosition().y, 2);
    float before = fish->localPosition().x;
    // The size told here is taller than wide, and the fish keeps its place for it.
    device->onResolutionChange.raise({720, 1280});
    game.frames(3);
    EXPECT_EQ(fish->localPosition().x, before);
}

}
