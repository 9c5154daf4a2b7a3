#include "lobby/panels/LobbyButtonsToggler.h"

namespace game {

DESCRIBE(LobbyButtonsToggler) {
    d.base<Scriptlet>();
    d.field("appearTween", &LobbyButtonsToggler::appearTween);
    d.call("OnHidden", &LobbyButtonsToggler::onHidden);
}

void LobbyButtonsToggler::show() {
    node()->setActive(true);
    appearTween->playReverse();
}

// The tween also ends when they are back.
void LobbyButtonsToggler::onHidden() {
    if (appearTween->isForward()) node()->setActive(false);
}

void LobbyButtonsToggler::hideAll() {
    for (auto& toggler : std::vector(toggles_)) toggler->hide();
}

void LobbyButtonsToggler::showAll() {
    for (auto& toggler : std::vector(toggles_)) toggler->show();
}

}
