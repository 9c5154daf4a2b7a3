#include "ui/popups/ExitGame.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(ExitGame) {
    d.base<Scriptlet>();
    d.field("exitPopupName", &ExitGame::exitPopupName);
}

void ExitGame::onEnable() {
    if (auto backButton = D::I<IBackButtonReceiversRegistrator>()) backButton->RegisterReceiver(this);
    SceneComponentProvider::RegisterComponent<ILeaveSceneAction>(this);
}

void ExitGame::onDisable() {
    if (auto backButton = D::I<IBackButtonReceiversRegistrator>()) backButton->UnregisterReceiver(this);
}

bool ExitGame::BackButtonReceive() {
    D::I<IBackButtonReceiversRegistrator>()->RegisterReceiver(this); // for the next press
    Do();
    return true;
}

void ExitGame::Do() {
    if (auto popups = D::I<IPopupManager>()) popups->OpenPopup(exitPopupName);
}

}
