/*
 * Draws the window anew in each onGui() and keeps the typed id in between. Both buttons end in
 * close(), which destroys the node; the answer is raised from onDestroy(), so a window removed in
 * another way reports a failure.
 */
#include "net/social/FakeSocialLoginWindow.h"

#include "engine/base/Describe.h"
#include "engine/device/Screen.h"
#include "engine/scene/SceneNode.h"
#include "engine/ui/Gui.h"

namespace game {

DESCRIBE(FakeSocialLoginWindow) { d.base<Scriptlet>(); }

Ref<FakeSocialLoginWindow> FakeSocialLoginWindow::open(const std::string& uid) {
    auto window = SceneNode::create("FakeSocialLogin")->add<FakeSocialLoginWindow>();
    window->uid_ = uid;
    // A margin of 50 on each side: a screen of 800 by 600 gives a window of 700 by 500.
    window->area_ = Rect({50, 50}, Screen::size() - Vec2(100, 100));
    return window;
}

void FakeSocialLoginWindow::onGui() {
    area_ = Gui::window(
        0, area_, "", [this] { draw(); }, true);
}

void FakeSocialLoginWindow::draw() {
    const float width = area_.width - 40;
    Gui::label({20, 20, width, 60}, "This is a login window for fake social client.\n"
                                    "Enter your desired user ID (or just use stored one).");
    Gui::label({20, 90, 100, 36}, "User ID:");
    // Ends at the same right edge as the label above: with a width of 660, 130 + 550 and 20 + 660
    // are both 680.
    uid_ = Gui::textField({130, 90, width - 110, 36}, uid_);
    if (Gui::button({20, 140, 180, 44}, "Login OK")) close(true);
    if (Gui::button({220, 140, 180, 44}, "Login Fail")) close(false);
}

void FakeSocialLoginWindow::close(bool isSuccessful) {
    // Must be set before destroy(), because onDestroy() passes it on.
    isSuccessful_ = isSuccessful;
    destroy(node());
}

}
