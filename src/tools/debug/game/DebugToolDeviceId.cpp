/*
 * Writes the id from DeviceIDHelper into a text field once, after the base class's init().
 */
#include "tools/debug/game/DebugToolDeviceId.h"

#include "core/settings/DeviceIDHelper.h"

namespace game {

DESCRIBE(DebugToolDeviceId) {
    d.base<BaseDebugComponent>();
    d.field("deviceIdLabel", &DebugToolDeviceId::deviceIdLabel);
}

void DebugToolDeviceId::init() {
    BaseDebugComponent::init();
    deviceIdLabel->setText(DeviceIDHelper::get());
}

}
