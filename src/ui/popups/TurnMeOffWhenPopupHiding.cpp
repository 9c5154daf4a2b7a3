/*
 * Registers with a popup found among its parents; without one nothing happens.
 */
#include "ui/popups/TurnMeOffWhenPopupHiding.h"

namespace game {

DESCRIBE(TurnMeOffWhenPopupHiding) { d.base<Scriptlet>(); }

void TurnMeOffWhenPopupHiding::onCreate() {
    if (auto popup = node()->inParents<Popup>()) popup->registerTurnMeOffObject(this);
}

}
