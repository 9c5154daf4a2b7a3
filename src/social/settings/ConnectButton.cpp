/*
 * Keeps the log-in button in step with the session and handles its click, which logs in at once or
 * asks before it logs out. The answer to that question comes back through onAnswer when the popup
 * closes, and the end of a session operation comes through onSessionChanged, which redraws the
 * button.
 */
#include "social/settings/ConnectButton.h"

#include "app/login/ModulesController.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "lobby/avatars/UserAvatarContainer.h"
#include "social/bottle/LogOutPopup.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(ConnectButton) {
    d.base<ShowExitButton>();
    d.field("accountPopup", &ConnectButton::accountPopup).tag("names", "popups");
    d.field("logOutPopup", &ConnectButton::logOutPopup).tag("names", "popups");
    d.field("connected", &ConnectButton::connected);
    d.field("allButtons", &ConnectButton::allButtons);
    d.call("OnFacebookButtonClick", &ConnectButton::onFacebookButtonClick);
    d.call("OpenAccount", &ConnectButton::openAccount);
}

void ConnectButton::onEnable() {
    if (auto session = D::i<ModulesController>())
        listen(session->sessionOperationCompleted, {this, &ConnectButton::onSessionChanged});
    // The session may have changed while the button was disabled and not listening, so its state
    // is read anew here.
    checkButtons();
}

void ConnectButton::checkButtons() {
    // The buttons need all three: the network's service, the session that logs in and out, and a
    // build that has this network's tag.
    allButtons->setActive(D::i<ISocialNetworkService>() && D::i<ModulesController>() &&
                          CustomBuildSettings::instance()->haveSocialTag(networkTag));
    connected.setStatus(isConnected());
}

void ConnectButton::onFacebookButtonClick() {
    if (!isConnected()) return login();
    D::i<IPopupManager>()->openPopup(logOutPopup, {.closed = {this, &ConnectButton::onAnswer}});
}

void ConnectButton::onAnswer(const Ref<Popup>& question) {
    // The popup calls back however it was closed; only its isLeaving tells that the player agreed.
    if (question.as<LogOutPopup>()->isLeaving()) logout();
}

void ConnectButton::openAccount() { D::i<IPopupManager>()->openPopup(accountPopup); }

// A picture that only the network has goes with it; a chosen face stays.
void ConnectButton::onSessionChanged(bool hasWorked) {
    auto avatars = D::i<UserAvatarContainer>();
    // Acts only after a successful operation that leaves the player disconnected, which is a
    // log-out. If the current name isn't among the items, the first item replaces it; a name found
    // there is kept.
    if (hasWorked && !isConnected() && avatars &&
        !std::ranges::count(avatars->items, avatars->currentAvatarName(), &NameObjectPair::name))
        avatars->setCurrentAvatarName(avatars->items[0].name);
    checkButtons();
}

}
