/*
 * Declares how the flight settings and their list are read from content, and looks a preset up by
 * its name.
 */
#include "goods/views/FlyingRewardParametersPresetsContainer.h"

namespace game {

DESCRIBE(FlyingRewardParametersPreset) {
    d.field("presetName", &FlyingRewardParametersPreset::presetName);
    d.field("copies", &FlyingRewardParametersPreset::copies);
    d.field("delay", &FlyingRewardParametersPreset::delay);
    d.field("flyTime", &FlyingRewardParametersPreset::flyTime);
    d.field("deflection", &FlyingRewardParametersPreset::deflection);
    d.field("flyCurve", &FlyingRewardParametersPreset::flyCurve);
    d.field("scaleTo", &FlyingRewardParametersPreset::scaleTo);
    d.field("scaleCurve", &FlyingRewardParametersPreset::scaleCurve);
    d.field("landingSound", &FlyingRewardParametersPreset::landingSound).tag("names", "sounds");
}
DESCRIBE(FlyingRewardParametersPresetsContainer) {
    d.base<Assetlet>();
    d.field("presets", &FlyingRewardParametersPresetsContainer::presets);
}

const FlyingRewardParametersPreset* FlyingRewardParametersPresetsContainer::getPreset(
    const std::string& name) const {
    // Of several presets with one name the first counts. The match is exact.
    auto found = std::ranges::find(presets, name, &FlyingRewardParametersPreset::presetName);
    // The pointer leads into the presets vector, so it holds only until that vector is changed.
    // Don't keep it over a reload or an added preset.
    return found == presets.end() ? nullptr : &*found;
}

}
