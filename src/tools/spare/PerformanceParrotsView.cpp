/*
 * Writes the performance level and the chosen bundle variant into a label, anew in each frame.
 */
#include "tools/spare/PerformanceParrotsView.h"

#include "app/bundles/AssetBundleChooser.h"
#include "core/log/DebugModel.h"
#include "core/util/PerformanceEstimater.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(PerformanceParrotsView) {
    d.base<Scriptlet>();
    d.field("label", &PerformanceParrotsView::label);
}

void PerformanceParrotsView::onStart() {
    // Read once, at the start: the whole node goes, so switching the flag on later doesn't bring
    // it back.
    if (!DebugModel::showDebugUI) destroy(node());
}

void PerformanceParrotsView::onFrame() {
    label->text = Text::format("Perf. Parrots: {0}\n{1}", PerformanceEstimater::getLevel(),
                               AssetBundleChooser::instance()->chosenVariant());
}

}
