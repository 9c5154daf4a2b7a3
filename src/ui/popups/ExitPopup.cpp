#include "ui/popups/ExitPopup.h"

#include "engine/device/Device.h"

namespace game {

DESCRIBE(ExitPopup) {
    d.base<VexelUIPopup>();
    d.call("ClickYes", &ExitPopup::ClickYes);
}

void ExitPopup::ClickYes() { Device::quit(); }

}
