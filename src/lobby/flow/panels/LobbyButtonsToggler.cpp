/*
 * Moves groups of widgets out of the screen and back, singly or all at once through a shared list.
 * The list holds plain pointers, so onDestroy has to take each one out.
 */
#include "lobby/flow/panels/LobbyButtonsToggler.h"

namespace game {

DESCRIBE(LobbyButtonsToggler) {
    d.base<Scriptlet>();
    d.field("appearTween", &LobbyButtonsToggler::appearTween);
}

void LobbyButtonsToggler::onCreate() {
    toggles_.push_back(this);
    appearTween->setEnabled(false); // it only plays when it is called
    appearTween->onFinished.add({this, &LobbyButtonsToggler::onMoved});
}

void LobbyButtonsToggler::onDestroy() { std::erase(toggles_, this); }

void LobbyButtonsToggler::onMoved() {
    // Only the end of the way out deactivates the node; after the way back it stays active.
    if (appearTween->isForward() && appearTween->tweenFactor() >= 1) node()->setActive(false);
}

void LobbyButtonsToggler::hide() { appearTween->playForward(); }

void LobbyButtonsToggler::show() {
    // A finished hide has left the node inactive, so it is woken before the tween plays back.
    node()->setActive(true);
    appearTween->playReverse();
}

void LobbyButtonsToggler::hideAll() {
    for (auto* one : toggles_) one->hide();
}

void LobbyButtonsToggler::showAll() {
    for (auto* one : toggles_) one->show();
}

}
