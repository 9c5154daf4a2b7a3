/*
 * Builds a small scene, a camera with its controller over a map of eight squares, and drives it
 * with simulated fingers and with the calls a game makes. Input takes effect as frames run, so the
 * tests press or drag, run frames and then read the camera. Many checks go through groundAt, which
 * casts a screen point onto the plane z = 0, and compare the result with the map's edges or with
 * the spot a finger took hold of. The window size is kept in the fixture and changes through
 * resize, so that corners and pixel sizes fit the current screen.
 */
#include "lobby/camera/CameraController.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Screen.h"
#include "lobby/camera/LobbyMapController.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

// A map of 32 x 16 units whose lower left corner is (-16, -2), as on the island.
struct CameraControllerTest : testing::Test {
    TestGame engine{TestGame::withContent()};
    Ref<CameraController> camera;
    // Must match the screen, since groundAt(window) is taken as the upper right corner; resize
    // therefore sets both.
    Vec2 window{1280, 720};

    CameraControllerTest() {
        auto node = SceneNode::create("Camera");
        node->tag = "MainCamera";
        node->setPosition({0, 6, -10});
        node->add<Camera>()->size = 3.6f;
        camera = node->add<CameraController>();
        camera->defaultZoom = 23.5f;
        auto map = SceneNode::create("Ground");
        map->add<LobbyMapController>();
        // The centres lie 8 apart: x from -12 to 12 and y at 2 and 10 give squares that reach from
        // -16 to 16 and from -2 to 14.
        for (float y : {10.f, 2.f})
            for (float x : {-12.f, -4.f, 4.f, 12.f}) {
                auto square = SceneNode::create("Square", map);
                square->setPosition({x, y, 900});
                auto fragment = square->add<LobbyMapFragment>();
                for (auto* renderer :
                     {&fragment->groundRenderer, &fragment->waterRenderer, &fragment->groundSimpleRenderer})
                    *renderer = SceneNode::create("Picture", square)->add<SpriteRenderer>();
            }
        // The map has stood for eight frames before init is called, and one more frame passes so
        // that a test starts from a camera that has run.
        engine.frames(8);
        camera->init();
        engine.frames(1);
    }

    void resize(Vec2 size) {
        window = size;
        Screen::resize(size, {0, 0, size.x, size.y}, 100);
        engine.frames(1);
    }
    // Takes the point where the ray crosses z = 0, whatever the depth of the camera or the
    // squares.
    Vec2 groundAt(Vec2 screenPoint) const { return camera->playerCamera()->ray(screenPoint).atZ(0).xy(); }
    Vec2 centre() const { return camera->node()->position().xy(); }
    float zoom() const { return camera->playerCamera()->size; }
    // The camera's size is half the height of the picture in units: 3.6 in a window 720 high gives
    // 7.2 / 720 = 0.01 units a pixel.
    float pixel() const { return 2 * zoom() / window.y; }
    // Nothing beyond the sea, which goes on for the length of a pull.
    void expectInside(float beyond = CameraRange::overshoot + 0.01f) {
        // Screen points count from the lower left, so these two corners bound the picture.
        Vec2 low = groundAt({0, 0}), high = groundAt(window);
        EXPECT_GT(low.x, -16 - beyond);
        EXPECT_GT(low.y, -2 - beyond);
        EXPECT_LT(high.x, 16 + beyond);
        EXPECT_LT(high.y, 14 + beyond);
    }
};

}

TEST_F(CameraControllerTest, movesNoFurtherThanSomethingNeedsToBeInView) {
    auto object = SceneNode::create("Captain");
    // One unit off the centre is already in view, so the target must stay exactly equal.
    object->setPosition(camera->targetOrCurrentPosition() + Vec2(1, -1));
    Vec2 before = camera->targetOrCurrentPosition();
    camera->bringIntoView(object);
    EXPECT_EQ(camera->targetOrCurrentPosition(), before);

    // Five units to the side call for a move, but a shorter one than centring would take: the
    // target ends between before.x and before.x + 5.
    object->setPosition(before + Vec2(5, 0));
    camera->bringIntoView(object);
    Vec2 after = camera->targetOrCurrentPosition();
    EXPECT_GT(after.x, before.x);
    EXPECT_LT(after.x, before.x + 5);
    EXPECT_TRUE(camera->viewBox().contains(object->position()));
}

TEST_F(CameraControllerTest, theGroundStaysUnderTheFingers) {
    // A fixed seed repeats the same fingers in each run, and a failure names the window's width
    // and the round.
    Random random(7);
    auto middle = SceneNode::create("Middle");
    // The middle of the map, far from its edges, so that the give of an edge doesn't let the
    // ground slip from the finger.
    middle->setPosition({0, 6, 0});
    for (Vec2 size : {Vec2(1280, 720), Vec2(1024, 768), Vec2(1600, 720), Vec2(640, 400), Vec2(2400, 1080)}) {
        resize(size);
        for (int i = 0; i < 20; i++) {
            // The range leaves room for the pinch below: spreads of 0.9 to 1.1 turn 3.2 into 2.91
            // at the least and 4.5 into 5 at the most, clear of 2.3 and 6.7, where a pinch stops.
            camera->trySetZoom(random.range(3.2f, 4.5f));
            camera->focusOnObject(middle);
            engine.seconds(1);
            auto point = [&] {
                return window * Vec2(random.range(0.42f, 0.58f), random.range(0.42f, 0.58f));
            };

            // The held spot is read before the press, while the picture is at rest. The finger has
            // to be drawn first, as held is computed from it.
            Vec2 finger = point(), held = groundAt(finger);
            Input::simulate().press(finger);
            engine.frames(1);
            for (int step = 0; step < 5; step++) {
                finger = point();
                Input::simulate().drag(finger);
                engine.frames(1);
                ASSERT_LT(distance(groundAt(finger), held), pixel()) << size.x << " " << i;
            }

            // Two fingers that part, come together and wander, always in one line.
            Vec2 way(0.1f * window.y, 0.07f * window.y), a = finger, b = finger + way;
            Input::simulate().press(b, 1);
            engine.frames(2);
            // Both spots are read anew once the second press has been taken in, since zoom and
            // place may change together from here on.
            Vec2 heldA = groundAt(a), heldB = groundAt(b);
            for (int step = 0; step < 5; step++) {
                a = point();
                // Moving and zooming alone can keep two spots under two fingers only while the
                // line between them keeps its direction, so b is a plus a multiple of way.
                b = a + way * random.range(0.9f, 1.1f);
                Input::simulate().drag(a, 0);
                Input::simulate().drag(b, 1);
                engine.frames(1);
                ASSERT_LT(distance(groundAt(a), heldA), pixel()) << size.x << " " << i;
                ASSERT_LT(distance(groundAt(b), heldB), pixel()) << size.x << " " << i;
            }
            Input::simulate().release(0);
            Input::simulate().release(1);
            engine.frames(1);
        }
    }
}

TEST_F(CameraControllerTest, tellsWhatAWiderWindowShows) {
    Bounds told;
    // The listener keeps the last box it was told. The wider window has to bring news by itself,
    // without a finger or a move of the game.
    camera->onCameraPosChanged.add([&](const Bounds& box) { told = box; });
    resize({1600, 720});
    engine.frames(1);
    // A pixel in from the lower left corner, which a box still made for a width of 1280 would
    // leave out.
    EXPECT_TRUE(told.contains(Vec3(groundAt({1, 1}), 0)));
}

TEST_F(CameraControllerTest, theEdgeGivesWayALittleAndSpringsBack) {
    for (Vec2 size : {Vec2(960, 720), Vec2(1600, 720)}) {
        resize(size);
        for (float most : {2.f, 9.f}) { // zoomed in and out as far as can be
            camera->trySetZoom(most);
            // Pulling the ground up and to the right brings the lower left edges into play, the
            // other way the upper right ones.
            for (Vec2 way : {Vec2(1, 1), Vec2(-1, -1)}) {
                Vec2 finger = window / 2;
                Input::simulate().press(finger);
                // Forty steps of 100 pixels are far more than the window, enough to cross from one
                // edge of the map to the other even when zoomed in.
                for (int step = 0; step < 40; step++) {
                    engine.frames(1);
                    finger += way * 100;
                    Input::simulate().drag(finger);
                }
                engine.frames(1);
                // While the finger still holds, the edge may give by the overshoot. Two seconds
                // after the release no more than 0.01 of that may be left.
                expectInside();
                Input::simulate().release();
                engine.seconds(2);
                expectInside(0.01f);
            }
        }
    }
}

TEST_F(CameraControllerTest, aPinchGoesALittleBeyondTheLimits) {
    Input::simulate().press({540, 360}, 0);
    Input::simulate().press({740, 360}, 1);
    engine.frames(2);
    // The fingers go from 200 to 1200 pixels apart, six times as far, which asks for much less
    // than the 2.3 at which the zoom stops.
    Input::simulate().drag({40, 360}, 0);
    Input::simulate().drag({1240, 360}, 1);
    engine.frames(1);
    EXPECT_FLOAT_EQ(zoom(), 2.3f);
    // Now they go from 1200 to 2 pixels apart, and the zoom stops at 6.7. After the release it
    // falls back by 0.5.
    Input::simulate().drag({639, 360}, 0);
    Input::simulate().drag({641, 360}, 1);
    engine.frames(1);
    EXPECT_FLOAT_EQ(zoom(), 6.7f);
    expectInside();
    Input::simulate().release(0);
    Input::simulate().release(1);
    engine.seconds(1);
    EXPECT_FLOAT_EQ(zoom(), 6.2f);
    expectInside(0.01f);
}

TEST_F(CameraControllerTest, aReleasedDragGlidesOn) {
    Input::simulate().press({640, 360});
    for (int step = 1; step <= 5; step++) {
        engine.frames(1);
        // The finger goes left and drags the ground along, which moves the camera right, so x has
        // to grow after the release.
        Input::simulate().drag({640 - 10.f * float(step), 360});
    }
    engine.frames(1);
    Input::simulate().release();
    engine.frames(1);
    float left = centre().x;
    engine.seconds(1);
    EXPECT_GT(centre().x, left + 0.5f);
    // The glide has ended within the second: another one changes nothing, compared exactly.
    float rest = centre().x;
    engine.seconds(1);
    EXPECT_EQ(centre().x, rest);

    Input::simulate().tap({640, 360}); // a tap alone moves nothing
    engine.seconds(1);
    EXPECT_EQ(centre().x, rest);
}

TEST_F(CameraControllerTest, tellsOfPressDragPinchAndRelease) {
    std::string told;
    camera->onMouseButtonDown.add([&](Vec3) { told += "press "; });
    camera->onOneTouch.add([&](Vec3) { told += "drag "; });
    camera->onDetouch.add([&](Vec3) { told += "release "; });
    camera->onZoom.add([&] { told += "pinch "; });
    Input::simulate().press({600, 300});
    engine.frames(2);
    Input::simulate().press({700, 300}, 1);
    engine.frames(2);
    Input::simulate().release(1);
    engine.frames(2);
    Input::simulate().release(0);
    engine.frames(2);
    // Lifting the second finger brings drags back without a new press, and the release is told
    // once, after the last finger.
    EXPECT_EQ(told, "press drag pinch drag drag release ");
    told.clear();
    {
        // The lock holds as long as this variable lives, so the closing brace gives control back
        // before the next tap.
        Lock lock = camera->forbidCameraControl();
        Input::simulate().tap({600, 300});
        engine.frames(3);
        EXPECT_EQ(told, "");
    }
    Input::simulate().tap({600, 300});
    engine.frames(3);
    EXPECT_EQ(told, "press drag release ");
    told.clear();
    Input::simulate().press({600, 300});
    engine.frames(2);
    Lock lock = camera->forbidCameraControl(); // the finger rests, and nobody shows that it does
    engine.frames(2);
    EXPECT_EQ(told, "press drag pinch ");
    lock.release();
    Input::simulate().release();
    engine.frames(2);
    // Throws away what the lifted finger told, so that the next list starts with its own press.
    told.clear();
    Input::simulate().press({600, 300});
    engine.frames(2);
    engine.pause(); // a call comes
    // The finger is not lifted during the pause, yet the list ends with a pinch and no release, as
    // it does under the lock.
    engine.resume(60);
    engine.frames(2);
    EXPECT_EQ(told, "press drag drag pinch ");
}

// A place on the second island is seen with more of that one around it. Both are seen from farther off than a pinch leads.
TEST_F(CameraControllerTest, knowsWhichIslandAPlaceBelongsTo) {
    // Time 0 makes the move a jump. Without an offset the camera chooses where the place lies in
    // the picture, while Vec2() puts it in the middle.
    auto goTo = [&](Vec2 place, CameraZoom zoom, std::optional<Vec2> offset = {}) {
        EXPECT_TRUE(camera->tryFocusAndZoomSmooth(place, zoom, {.offset = offset, .time = 0}));
        engine.frames(2);
    };
    // x = 7 lies right of the map's middle at 0, so the camera stays left of it. Once the place
    // belongs to an island with its middle at 10, the camera goes to the right of it.
    Vec2 place(7, 6);
    goTo(place, {2.8f});
    EXPECT_LT(centre().x, place.x);
    camera->furtherIslands = {{.area = {6, 0, 10, 14}, .middle = {10, 6}}};
    goTo(place, {2.8f});
    EXPECT_GT(centre().x, place.x);

    Lock forbidden = camera->forbidCameraControl(); // else it springs back
    // A zoom of 7.2 is cut to defaultMaxZoom unless the move is marked wide. Even then 20, a
    // picture 40 units high, is cut to what a map 16 high allows.
    goTo({2, 6}, {.value = 7.2f}, Vec2());
    EXPECT_FLOAT_EQ(zoom(), camera->defaultMaxZoom);
    goTo({2, 6}, {.value = 7.2f, .isWide = true}, Vec2());
    EXPECT_FLOAT_EQ(zoom(), 7.2f);
    goTo({2, 6}, {.value = 20, .isWide = true}, Vec2());
    expectInside(0.02f);
}

TEST_F(CameraControllerTest, theGameMovesItOneMoveAtATime) {
    auto place = SceneNode::create("Place");
    place->setPosition({3, 6, 0});
    bool hasCome = false;
    EXPECT_TRUE(
        camera->tryFocusOnObjectSmooth(place, {.offset = Vec2(), .onFocused = [&] { hasCome = true; }}));
    // While one move runs, others are refused with false, and the first still arrives on time.
    EXPECT_FALSE(camera->tryFocusAndZoomSmooth(place, {3}));
    EXPECT_FALSE(camera->trySetZoom(3));
    engine.seconds(0.9);
    EXPECT_FALSE(hasCome) << "3 units take a second";
    engine.seconds(0.2);
    EXPECT_TRUE(hasCome);
    EXPECT_LT(distance(centre(), {3, 6}), pixel());

    // Far outside the map, so the camera goes as far as the edge lets it.
    place->setPosition({100, 6, 0});
    EXPECT_TRUE(camera->tryFocusAndZoomSmooth(place, {100, true}, {.time = 0.5f}));
    // The target is told at once, while zoom() gets there as the half second ends.
    EXPECT_FLOAT_EQ(camera->targetOrCurrentZoomPercent(), 100);
    engine.seconds(0.6);
    EXPECT_FLOAT_EQ(zoom(), 6.2f);
    expectInside(0.02f);

    EXPECT_TRUE(camera->trySetZoomSmooth({2.8f}));
    // The way from 6.2 to 2.8 takes about four seconds: the zoom still runs at 3.9 and is over at
    // 4.1.
    engine.seconds(3.9);
    EXPECT_TRUE(camera->isZooming());
    engine.seconds(0.2);
    EXPECT_FLOAT_EQ(zoom(), 2.8f);

    place->setPosition({0, 6, 0});
    EXPECT_TRUE(camera->tryFollowObject(place, {}, true));
    engine.frames(1);
    EXPECT_LT(distance(centre(), {0, 6}), pixel());
    // The player's tap ends the following, after which the camera counts as free again.
    Input::simulate().tap({600, 300});
    engine.frames(2);
    EXPECT_FALSE(camera->isBusy());
}

}
