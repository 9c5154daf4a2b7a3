/*
 * Checks a veiled picture that stands in for what lies below it. The world is one image over the
 * whole canvas, and its colour is changed after each stage: a pixel that follows the change is
 * live, one that doesn't comes from the kept picture.
 */
#include "engine/ui/StillPicture.h"

#include "engine/device/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace engine {

TEST(StillPicture, keepsWhatWasBelowItAndDarkensItDownwards) {
    Options options = Options::test();
    options.display = Display::Picture;
    options.width = 128, options.height = 72;
    TestEngine engine(options);
    SceneNode::create("Camera")->add<Camera>()->node()->tag = "MainCamera";
    auto sheet = SceneNode::create("Canvas")->add<Canvas>()->node();
    auto fill = [&](const char* name) {
        auto area = SceneNode::create(name, sheet)->add<UiRect>();
        area->setAnchorMin({0, 0});
        area->setAnchorMax({1, 1});
        area->setSizeDelta({0, 0});
        return area->node();
    };
    auto world = fill("World")->add<Image>();
    world->colour = Colour(1, 0, 0);
    auto still = fill("Still")->add<StillPicture>();
    still->veil = Colour(0, 0, 1, 0.5f);
    still->lowerVeil = Colour(0, 0, 0, 0.8f);
    // Captures the screen anew on each call. Row 0 is the lowest, so y = 1 is near the bottom,
    // where lowerVeil is strongest.
    auto pixel = [](int x, int y) {
        auto picture = Screen::capture();
        return picture->pixels()[size_t(y) * picture->width + x];
    };

    engine.frames(1);
    EXPECT_NEAR(pixel(64, 70).r, 127, 3) << "it is dark at once";
    world->colour = Colour(1, 0, 0.5f);
    engine.frames(1);
    // Half of the world's 0.5 blue and half of the veil's 1 make 0.75, about 191 of 255.
    EXPECT_NEAR(pixel(64, 70).b, 191, 4) << "and what moves below is seen until it stands still";
    engine.frames(StillPicture::framesToMake);
    world->colour = Colour(0, 1, 0);
    engine.frames(2);
    Pixel above = pixel(64, 70), below = pixel(64, 1);
    EXPECT_NEAR(above.r, 127, 3);
    // 127 and not 191: the kept picture dates from the first frame, when the world had no blue.
    EXPECT_NEAR(above.b, 127, 3);
    EXPECT_EQ(above.g, 0);
    EXPECT_LT(below.r, 40);

    // One window is narrower in proportion than 128 x 72 and one wider, and both side edges are
    // looked at, so a gap at either side would show.
    for (Vec2 window : {Vec2(96, 84), Vec2(160, 60)}) {
        Screen::resize(window, Rect({}, window), 96);
        engine.frames(1);
        for (int x : {0, 40, int(window.x) - 1})
            EXPECT_NEAR(pixel(x, int(window.y) - 2).g, 127, 3) << x << " of " << window.x << ", at once";
    }

    // Yellow has red where green has none, so red tells that a new picture was taken. Going back
    // to green then shows that it is kept.
    world->colour = Colour(1, 1, 0);
    engine.seconds(1);
    EXPECT_NEAR(pixel(40, 58).r, 127, 3) << "what the new window shows may come later";
    world->colour = Colour(0, 1, 0);
    engine.seconds(1);
    EXPECT_NEAR(pixel(40, 58).r, 127, 3) << "it stands still again";

    still->setEnabled(false);
    engine.frames(1);
    EXPECT_GT(pixel(64, 36).g, 250);
}

}
