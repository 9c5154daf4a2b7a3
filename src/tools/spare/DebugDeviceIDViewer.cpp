/*
 * Fills an input field with the device ID, anew each time the component is enabled.
 */
#include "tools/spare/DebugDeviceIDViewer.h"

#include "core/settings/DeviceIDHelper.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(DebugDeviceIDViewer) {
    d.base<Scriptlet>();
    d.field("deviceIdLabel", &DebugDeviceIDViewer::deviceIdLabel);
}

void DebugDeviceIDViewer::onEnable() {
    deviceIdLabel->setText(Text::format("Device ID: {0}", DeviceIDHelper::get()));
}

}
