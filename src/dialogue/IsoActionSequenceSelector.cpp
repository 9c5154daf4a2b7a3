/*
 * Picks the list of action sequences that suits the screen. The default list stands unless an
 * override fits, and without a DeviceStatus no override is looked at. The result is a reference
 * into this selector, so it must not outlive the selector or a change to its lists.
 */
#include "dialogue/IsoActionSequenceSelector.h"

#include "core/registry/ComponentProvider.h"
#include "core/settings/DeviceStatus.h"

namespace game {

DESCRIBE(IsoActionSequenceSelector::ScreenOverrideSequence) {
    using S = IsoActionSequenceSelector::ScreenOverrideSequence;
    d.field("width", &S::width);
    d.field("height", &S::height);
    d.field("screenSizeInches", &S::screenSizeInches);
    d.field("actionSequences", &S::actionSequences);
}
DESCRIBE(IsoActionSequenceSelector) {
    d.field("defaultActionSequences", &IsoActionSequenceSelector::defaultActionSequences);
    d.field("overrideSequences", &IsoActionSequenceSelector::overrideSequences);
}

const std::vector<IsoActionSequence>& IsoActionSequenceSelector::actualActionSequences() const {
    auto* chosen = &defaultActionSequences;
    auto device = D::i<DeviceStatus>();
    if (!device) return *chosen;
    float bestSize = -INFINITY, bestRatio = -INFINITY;
    for (auto& one : overrideSequences) {
        // The small margins let a screen that measures a hair below the stated size or ratio still
        // match: 7 inches become 6.99.
        float size = one.screenSizeInches - 0.01f, ratio = one.aspectRatio() - 0.001f;
        // An override must beat the last chosen one in both measures, so the order counts: after 7
        // inches at 16:9, one of 10 inches at 16:9 is passed over because its ratio is equal.
        if (size <= bestSize || ratio <= bestRatio) continue;
        if (ratio > device->aspectRatioFloat() || size > device->screenSizeInInches()) continue;
        bestSize = size;
        bestRatio = ratio;
        chosen = &one.actionSequences;
    }
    return *chosen;
}

}
