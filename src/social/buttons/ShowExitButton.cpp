/*
 * Shows the log-in button while there is a network, the build has networkTag and nobody is logged
 * in, and passes log-in and log-out on to the ModulesController. The button is checked at the
 * start and again after a completed sync. Where log-outs are tracked, logout() subscribes to the
 * network's event and onLogoutCompleted() reports it and unsubscribes.
 */
#include "social/buttons/ShowExitButton.h"

#include "app/login/ModulesController.h"
#include "core/eventbus/GameEvents.h"
#include "core/settings/CustomBuildSettings.h"
#include "social/Events.h"

namespace game {

DESCRIBE(ShowExitButton) {
    d.base<Scriptlet>();
    d.field("networkTag", &ShowExitButton::networkTag);
    d.field("_loginButton", &ShowExitButton::loginButton);
    d.field("_trackLogoutEvent", &ShowExitButton::trackLogoutEvent);
    d.call("Login", &ShowExitButton::login);
    d.call("Logout", &ShowExitButton::logout);
}

bool ShowExitButton::isConnected() {
    auto social = D::i<ISocialNetworkService>();
    return social && social->isLogIn();
}

void ShowExitButton::onStart() {
    if (auto session = D::i<ModulesController>())
        listen(session->syncOperationCompleted, {this, &ShowExitButton::checkButtons});
    // The event tells only of later changes, so the first look is set here, even without a
    // ModulesController.
    checkButtons();
}

void ShowExitButton::checkButtons() {
    bool isThere =
        D::i<ISocialNetworkService>() && CustomBuildSettings::instance()->haveSocialTag(networkTag);
    if (loginButton) loginButton->setActive(isThere && !isConnected());
}

void ShowExitButton::login() {
    if (auto session = D::i<ModulesController>()) session->login(false, networkTag);
}

void ShowExitButton::logout() {
    auto session = D::i<ModulesController>();
    auto social = D::i<ISocialNetworkService>();
    if (!session || !social) return;
    social->logoutCompleted().remove({this, &ShowExitButton::onLogoutCompleted}); // of one that never ended
    // Subscribed before session->logout(), or a log-out that completes within that call would go
    // unreported.
    if (trackLogoutEvent) listen(social->logoutCompleted(), {this, &ShowExitButton::onLogoutCompleted});
    session->logout();
}

void ShowExitButton::onLogoutCompleted(bool, const std::string&) {
    auto social = D::i<ISocialNetworkService>();
    // One subscription serves one log-out, so later ones from elsewhere aren't reported by this
    // button.
    social->logoutCompleted().remove({this, &ShowExitButton::onLogoutCompleted});
    notify(NetworkLoginTried::at(social->socialNetworkTag(), "Logout"));
}

}
