/*
 * Keeps the tap callback and the timer of an icon, and turns its changes into events that its
 * place in a panel can follow. A timer that runs out goes the same way as a call of hide(), so
 * listeners needn't tell the two apart.
 */
#include "lobby/panels/BaseLobbyIcon.h"

namespace game {

DESCRIBE_ENUM(LobbyIconSide, Any, Left, Right, Top, Bottom);
DESCRIBE(BaseLobbyIcon) {
    d.base<Scriptlet>();
    d.field("panel", &BaseLobbyIcon::panel);
    d.field("importance", &BaseLobbyIcon::importance);
    d.field("priorityInPanel", &BaseLobbyIcon::priorityInPanel);
    d.field("timerView", &BaseLobbyIcon::timerView);
    d.call("OnButtonClick", &BaseLobbyIcon::onButtonClick);
}

void BaseLobbyIcon::init(Action<> callback, Service<ITimer> timer, bool closeOnTimeOut) {
    onClick_ = std::move(callback);
    // This must come before timer_ is replaced, as it unsubscribes from the timer held there.
    // Otherwise the old one could still hide the icon.
    forgetTimer();
    timer_ = std::move(timer);
    if (!timer_) return;
    if (closeOnTimeOut) timer_->timeOutEvent().add({this, &BaseLobbyIcon::onTimeOut});
    if (timerView) timerView->init(timer_);
}

void BaseLobbyIcon::forgetTimer() {
    if (timer_) timer_->timeOutEvent().remove({this, &BaseLobbyIcon::onTimeOut});
}

void BaseLobbyIcon::onTimeOut(ITimer*) {
    forgetTimer();
    hide();
}

void BaseLobbyIcon::show() {
    node()->setActive(true);
    shown.raise(this);
}

void BaseLobbyIcon::hide() {
    node()->setActive(false);
    hidden.raise(this);
}

void BaseLobbyIcon::onButtonClick() {
    buttonClicked.raise(this);
    onClick_();
}

void BaseLobbyIcon::animate(const std::string& animationName, Action<> onDone) {
    auto animation = node()->get<IAnimatableBehaviour>();
    if (!animation || !node()->isActiveInTree()) return onDone();
    onAnimated_ = std::move(onDone);
    animation->addAnimationCallback({this, &BaseLobbyIcon::onAnimationComplete}, animationName);
    animation->startAnimation(animationName);
}

// The callback is moved out before it is called, so it may start another animation without its new
// callback being lost.
void BaseLobbyIcon::onAnimationComplete() { std::exchange(onAnimated_, {})(); }

void BaseLobbyIcon::onDestroy() { forgetTimer(); }

}
