#include "social/settings/ConnectButton.h"

#include "app/login/ModulesController.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "lobby/avatars/UserAvatarContainer.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(ConnectButton) {
    d.base<Scriptlet>();
    d.field("networkTag", &ConnectButton::networkTag);
    d.field("accountPopup", &ConnectButton::accountPopup);
    d.field("connected", &ConnectButton::connected);
    d.field("allButtons", &ConnectButton::allButtons);
    d.call("OnFacebookButtonClick", &ConnectButton::onFacebookButtonClick);
    d.call("OpenAccount", &ConnectButton::openAccount);
}

static bool isConnected() {
    auto social = D::i<ISocialNetworkService>();
    return social && social->isLogIn();
}

void ConnectButton::onEnable() {
    if (auto session = D::i<ModulesController>())
        session->sessionOperationCompleted.add({this, &ConnectButton::onSessionChanged});
    show();
}

void ConnectButton::onDisable() {
    if (auto session = D::i<ModulesController>())
        session->sessionOperationCompleted.remove({this, &ConnectButton::onSessionChanged});
}

void ConnectButton::show() {
    allButtons->setActive(D::i<ISocialNetworkService>() && D::i<ModulesController>() &&
                          CustomBuildSettings::instance()->haveSocialTag(networkTag));
    connected.setStatus(isConnected());
}

void ConnectButton::onFacebookButtonClick() {
    auto session = D::i<ModulesController>();
    isConnected() ? session->logout() : session->login(false, networkTag);
}

void ConnectButton::openAccount() { D::i<IPopupManager>()->openPopup(accountPopup); }

// A picture that only the network has goes with it; a chosen face stays.
void ConnectButton::onSessionChanged(bool hasWorked) {
    auto avatars = D::i<UserAvatarContainer>();
    if (hasWorked && !isConnected() && avatars &&
        !std::ranges::count(avatars->items, avatars->currentAvatarName(), &NameObjectPair::name))
        avatars->setCurrentAvatarName(avatars->items[0].name);
    show();
}

}
