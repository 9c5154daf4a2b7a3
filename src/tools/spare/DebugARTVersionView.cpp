/*
 * Writes the active variant of the bundles, the one chosen for the device and the memory in
 * megabytes into a label each frame, and destroys its node at the start unless debug UI is on.
 */
#include "tools/spare/DebugARTVersionView.h"

#include "app/bundles/AssetBundleChooser.h"
#include "app/bundles/CommonAssetBundleManager.h"
#include "core/log/DebugModel.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"

namespace game {

DESCRIBE(DebugARTVersionView) {
    d.base<Scriptlet>();
    d.field("label", &DebugARTVersionView::label);
}

void DebugARTVersionView::onStart() {
    if (!DebugModel::showDebugUI) destroy(node());
}

void DebugARTVersionView::onFrame() {
    label->text = Text::format("{0}/{1} \nmemory: {2}", CommonAssetBundleManager::instance()->activeVariant(),
                               AssetBundleChooser::instance()->chosenVariant(), Device::memoryMb());
}

}
