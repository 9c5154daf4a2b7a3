/*
 * Drives a window drawn by onGui with simulated touches and checks what its controls hand back.
 * Panel keeps the state between frames: what a control returns is stored and passed in again the
 * next time. Touches count from the bottom of a screen 720 high, the window's rectangles from the
 * top.
 */
#include "engine/ui/Gui.h"

#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace engine {

namespace {

class Panel : public Scriptlet {
public:
    int presses = 0;
    float speed = 1;
    std::string name;
    Rect window{100, 100, 300, 200};

    void onGui() override {
        window = Gui::window(1, window, "Cheats", [&] {
            Gui::beginRow({10, 40, 280, 40});
            presses += Gui::button(Gui::take(100), "Win");
            speed = Gui::slider(Gui::take(100), speed, 0, 4);
            Gui::endRow();
            name = Gui::textField({10, 100, 200, 30}, name);
        });
    }
    static void describe(Describe<Panel>&);
};
DESCRIBE(Panel) { d.base<Scriptlet>(); }

}

TEST(Gui, answersTouches) {
    TestEngine engine;
    auto panel = SceneNode::create("Panel")->add<Panel>();
    engine.frames(2);
    auto& hand = Input::simulate();
    // The row starts at (100 + 10, 100 + 40), so the button spans 110 to 210 by 140 to 180 and
    // this is its middle.
    hand.tap({160, 720 - 160}); // counted from below
    engine.frames(3);
    EXPECT_EQ(panel->presses, 1);
    Gui::press("Win");
    engine.frames(3);
    EXPECT_EQ(panel->presses, 2);
    // This is the middle of the slider, half of 0 to 4.
    hand.tap({264, 720 - 160});
    engine.frames(3);
    EXPECT_NEAR(panel->speed, 2, 0.1);
    hand.press({200, 720 - 110});
    engine.frames(1);
    EXPECT_TRUE(Input::touches().at(0).onUi) << "the game below doesn't get it";
    // The finger goes 50 right and 20 down, and the window with it: 100 + 50, 100 + 20.
    hand.drag({250, 720 - 130});
    engine.frames(1);
    hand.release();
    engine.frames(2);
    EXPECT_EQ(panel->window, Rect(150, 120, 300, 200));
}

}
