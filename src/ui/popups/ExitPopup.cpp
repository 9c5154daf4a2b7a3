/*
 * Adds to the popup a "ClickYes" call that quits the application.
 */
#include "ui/popups/ExitPopup.h"

#include "engine/device/Device.h"

namespace game {

DESCRIBE(ExitPopup) {
    d.base<VexelUIPopup>();
    d.call("ClickYes", &ExitPopup::clickYes);
}

void ExitPopup::clickYes() { Device::quit(); }

}
