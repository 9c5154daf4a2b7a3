/*
 * Receives back presses while enabled and also serves as the scene's ILeaveSceneAction. Both ways
 * end in execute(), which opens the exit popup.
 */
#include "ui/popups/ExitGame.h"

#include "core/ports/ILobbyCycleController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(ExitGame) {
    d.base<Scriptlet>();
    d.field("exitPopupName", &ExitGame::exitPopupName).tag("names", "popups");
}

void ExitGame::onEnable() {
    if (auto backButton = D::i<IBackButtonReceiversRegistrator>()) backButton->registerReceiver(this);
    SceneComponentProvider::registerComponent<ILeaveSceneAction>(this);
}

void ExitGame::onDisable() {
    if (auto backButton = D::i<IBackButtonReceiversRegistrator>()) backButton->unregisterReceiver(this);
}

bool ExitGame::backButtonReceive() {
    D::i<IBackButtonReceiversRegistrator>()->registerReceiver(this); // for the next press
    auto lobby = S::di<ILobbyCycleController>();
    // Only a lobby that reports something happening holds the popup back; without a lobby it
    // opens. The press counts as handled either way, hence the plain true below.
    if (!lobby || !lobby->isSomethingHappening()) execute();
    return true;
}

void ExitGame::execute() {
    if (auto popups = D::i<IPopupManager>()) popups->openPopup(exitPopupName);
}

}
