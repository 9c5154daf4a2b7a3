/*
 * Writes the build identifier from the custom build settings into a text field once, after the
 * base class's init().
 */
#include "tools/debug/game/DebugToolBuildInfo.h"

#include "core/settings/CustomBuildSettings.h"

namespace game {

DESCRIBE(DebugToolBuildInfo) {
    d.base<BaseDebugComponent>();
    d.field("deviceIdLabel", &DebugToolBuildInfo::deviceIdLabel);
}

void DebugToolBuildInfo::init() {
    BaseDebugComponent::init();
    deviceIdLabel->setText(CustomBuildSettings::instance()->buildIdentifier);
}

}
