/*
 * Mirrors fbFakeLogin in a toggle and, separately, waits for the result of one log-in after a
 * click. A set social_ means that the result is awaited, and stopListening ends the wait, either
 * when the answer comes or when the widget is destroyed.
 */
#include "social/spare/NetworkSessionStateWidget.h"

#include "core/eventbus/GameEvents.h"
#include "engine/base/Text.h"
#include "social/Events.h"

namespace game {

DESCRIBE(NetworkSessionStateWidget) {
    d.base<Scriptlet>();
    d.field("_sessionStateToggle", &NetworkSessionStateWidget::sessionStateToggle);
    d.call("OnLoginButtonClicked", &NetworkSessionStateWidget::onLoginButtonClicked);
}

void NetworkSessionStateWidget::onCreate() {
    gameSettings_ = D::i<GameSettings>();
    if (!gameSettings_) return;
    listen(gameSettings_->fbFakeLoginChangedEvent, {this, &NetworkSessionStateWidget::show});
    show();
}

void NetworkSessionStateWidget::onDestroy() { stopListening(); }

void NetworkSessionStateWidget::onLoginButtonClicked() {
    // While an answer is awaited another click is ignored, otherwise the handler would be added
    // twice and the result reported twice.
    if (social_ || !(social_ = D::i<ISocialNetworkService>())) return;
    social_->loginCompleted().add({this, &NetworkSessionStateWidget::onLoginCompleted});
}

void NetworkSessionStateWidget::stopListening() {
    // The exchange empties social_ before the handler is removed, so a second call finds nothing
    // to do, as in onDestroy after a finished log-in.
    if (auto social = std::exchange(social_, {}))
        social->loginCompleted().remove({this, &NetworkSessionStateWidget::onLoginCompleted});
}

void NetworkSessionStateWidget::onLoginCompleted(bool isSuccess, LoginFailReason reason, const std::string&) {
    // The tag has to be read first, since stopListening empties social_.
    std::string tag = social_->socialNetworkTag();
    stopListening();
    if (!isSuccess && reason == LoginFailReason::UserCancelled) return;
    notify(NetworkLoginTried::at(tag, isSuccess ? "Success" : "Fail"));
}

}
