/*
 * Writes the build identifier into a label once, at the start, or destroys its node when debug UI
 * is off.
 */
#include "tools/spare/DebugBuildNameInfo.h"

#include "core/settings/CustomBuildSettings.h"

namespace game {

DESCRIBE(DebugBuildNameInfo) {
    d.base<Scriptlet>();
    d.field("labelBuildInfo", &DebugBuildNameInfo::labelBuildInfo);
}

void DebugBuildNameInfo::onStart() {
    if (!DebugModel::showDebugUI) return destroy(node());
    if (labelBuildInfo) labelBuildInfo->text = CustomBuildSettings::instance()->buildIdentifier;
}

}
