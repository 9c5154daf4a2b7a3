/*
 * Shows the login button while fbFakeLogin is off, and follows its changes.
 */
#include "social/spare/ShowLoginButton.h"

#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(ShowLoginButton) {
    d.base<Scriptlet>();
    d.field("_loginButton", &ShowLoginButton::loginButton);
    d.call("UpdateLoginButton", &ShowLoginButton::updateLoginButton);
}

void ShowLoginButton::follow() {
    // Called from both onEnable and onStart: the second call retries if the settings weren't there
    // yet, and a set settings_ keeps it from listening twice.
    if (settings_ || !(settings_ = D::i<GameSettings>())) return;
    listen(settings_->fbFakeLoginChangedEvent, {this, &ShowLoginButton::update});
    update();
}

}
