#include "social/consent/DeleteProgressDone.h"

#include "engine/device/Device.h"

namespace game {

DESCRIBE(DeleteProgressDone) {
    d.base<VexelUIPopup>();
    d.call("OkButtonClick", &DeleteProgressDone::okButtonClick);
}

void DeleteProgressDone::okButtonClick() { Device::quit(); }

}
