/*
 * The arrow is set once, when the icon starts, from whether the sky can be offered then.
 */
#include "live/darkmode/DarkModeEventIcon.h"

#include "core/ports/IDarkMode.h"

namespace game {

DESCRIBE(DarkModeEventIcon) {
    d.base<BaseLobbyIcon>();
    d.field("signalArrow", &DarkModeEventIcon::signalArrow);
}

void DarkModeEventIcon::onStart() {
    if (signalArrow) signalArrow->setActive(IDarkMode::instance()->isReadyToActivate());
}

}
