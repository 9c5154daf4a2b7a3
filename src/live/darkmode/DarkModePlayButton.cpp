/*
 * Passes a click on to the controller, and runs the pointing hand until its tutorial ends and the
 * controller is told to remember that.
 */
#include "live/darkmode/DarkModePlayButton.h"

#include "core/registry/SceneComponentProvider.h"
#include "live/darkmode/DarkModeController.h"

namespace game {

DESCRIBE(DarkModePlayButton) {
    d.base<Scriptlet>();
    d.field("cursor", &DarkModePlayButton::cursor);
    d.call("HardClick", &DarkModePlayButton::hardClick);
}

// Registered under the interface, so that lobby code can find it without knowing the sky.
void DarkModePlayButton::onCreate() { SceneComponentProvider::registerComponent<IPlayButton>(this); }

void DarkModePlayButton::hardClick() {
    if (auto sky = D::i<DarkModeController>()) sky->onPlayLvlButton();
}

void DarkModePlayButton::showCursor() {
    if (!cursor) return;
    cursor->node()->setActive(true);
    // hideCursor() is handed over as the callback that puts the hand away.
    cursor->showTutorial({this, &DarkModePlayButton::hideCursor});
}

void DarkModePlayButton::hideCursor(const Ref<AbstractLobbyTutorial>& tutorial) {
    tutorial->node()->setActive(false);
    if (auto sky = D::i<DarkModeController>()) sky->iconCursorWasHidden();
}

}
