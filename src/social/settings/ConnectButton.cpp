#include "social/settings/ConnectButton.h"

#include "app/login/ModulesController.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "lobby/avatars/UserAvatarContainer.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(ConnectButton) {
    d.base<ShowExitButton>();
    d.field("accountPopup", &ConnectButton::accountPopup).tag("names", "popups");
    d.field("connected", &ConnectButton::connected);
    d.field("allButtons", &ConnectButton::allButtons);
    d.call("OnFacebookButtonClick", &ConnectButton::onFacebookButtonClick);
    d.call("OpenAccount", &ConnectButton::openAccount);
}

void ConnectButton::onEnable() {
    if (auto session = D::i<ModulesController>())
        listen(session->sessionOperationCompleted, {this, &ConnectButton::onSessionChanged});
    checkButtons();
}

void ConnectButton::checkButtons() {
    allButtons->setActive(D::i<ISocialNetworkService>() && D::i<ModulesController>() &&
                          CustomBuildSettings::instance()->haveSocialTag(networkTag));
    connected.setStatus(isConnected());
}

void ConnectButton::onFacebookButtonClick() { isConnected() ? logout() : login(); }

void ConnectButton::openAccount() { D::i<IPopupManager>()->openPopup(accountPopup); }

// A picture that only the network has goes with it; a chosen face stays.
void ConnectButton::onSessionChanged(bool hasWorked) {
    auto avatars = D::i<UserAvatarContainer>();
    if (hasWorked && !isConnected() && avatars &&
        !std::ranges::count(avatars->items, avatars->currentAvatarName(), &NameObjectPair::name))
        avatars->setCurrentAvatarName(avatars->items[0].name);
    checkButtons();
}

}
