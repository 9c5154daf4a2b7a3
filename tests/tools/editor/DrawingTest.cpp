/*
 * Draws a level, an upright and a slanted line from a GUI callback into a small picture and checks
 * single pixels for their width and length. Each line has a colour channel of its own, so one can
 * be tested without the others getting in the way. A second test covers the shared instance of the
 * editor's constants.
 */
#include "tools/editor/Drawing.h"

#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "tests/support/TestGame.h"
#include "tools/spare/IsoEditorConstantsAndDefines.h"

#include <gtest/gtest.h>

namespace game::editor {

namespace {

class Lines : public Scriptlet {
public:
    void onGui() override {
        Drawing::drawLine(Vec2(10, 10), Vec2(110, 10), Colour(1, 0, 0), 3);
        // Runs from the larger y to the smaller, so a line drawn backwards is covered too.
        Drawing::drawLine(Vec2(20, 60), Vec2(20, 30), Colour(0, 1, 0), 3);
        // The rectangle stands for its diagonal, from (40, 20) to (80, 60).
        Drawing::drawLine(Rect(40, 20, 40, 40), Colour(0, 0, 1), 5);
    }
    static void describe(Describe<Lines>&);
};
DESCRIBE(Lines) { d.base<Scriptlet>(); }

}

TEST(Drawing, drawsLinesInAnyDirection) {
    Options options = Options::test();
    options.display = Display::Picture;
    options.width = 128, options.height = 72;
    TestGame game(options);
    SceneNode::create("Camera")->add<Camera>()->node()->tag = "MainCamera";
    SceneNode::create("Lines")->add<Lines>();
    game.frames(2);
    auto picture = Screen::capture();
    auto pixel = [&](int x, int y) { // counted from above
        // Rows are stored from the bottom up: in a picture 72 high, y = 10 from above is row 61.
        return picture->pixels()[size_t(picture->height - 1 - y) * picture->width + x];
    };
    // A width of 3 around y = 10 covers the rows 9 to 11.
    for (int y = 7; y < 14; ++y) EXPECT_EQ(pixel(60, y).r > 200, y >= 9 && y <= 11) << y;
    // Samples lie on both sides of the ends at 10 and 110 and leave out the end pixels themselves.
    for (int x : {8, 11, 108, 112}) EXPECT_EQ(pixel(x, 10).r > 200, x > 10 && x < 110) << x;
    for (int y : {28, 32, 58, 62}) EXPECT_EQ(pixel(20, y).g > 200, y > 30 && y < 60) << y;
    for (auto [x, y] : {std::pair(45, 25), {60, 40}, {75, 55}}) EXPECT_GT(pixel(x, y).b, 200) << x;
    // The opposite corner of the rectangle stays free, which a filled rectangle would fail.
    EXPECT_LT(pixel(75, 25).b, 200);
}

TEST(IsoEditorConstantsAndDefines, isThereWithoutContent) {
    TestGame game;
    auto constants = IsoEditorConstantsAndDefines::instance();
    ASSERT_TRUE(constants);
    EXPECT_FALSE(constants->mainDb);
    EXPECT_EQ(constants, IsoEditorConstantsAndDefines::instance());
}

}
