/*
 * Runs update() when fbFakeLoginChangedEvent fires, from the first follow() that finds the
 * settings until onDestroy().
 */
#include "social/buttons/ShowLoginButton.h"

#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(ShowLoginButton) {
    d.base<Scriptlet>();
    d.field("_loginButton", &ShowLoginButton::loginButton);
    d.call("UpdateLoginButton", &ShowLoginButton::updateLoginButton);
}

void ShowLoginButton::follow() {
    // Can be called repeatedly: it tries again while there are no settings, and never subscribes
    // twice.
    if (settings_ || !(settings_ = D::i<GameSettings>())) return;
    settings_->fbFakeLoginChangedEvent.add({this, &ShowLoginButton::update});
    update();
}

void ShowLoginButton::onDestroy() {
    if (settings_) settings_->fbFakeLoginChangedEvent.remove({this, &ShowLoginButton::update});
}

}
