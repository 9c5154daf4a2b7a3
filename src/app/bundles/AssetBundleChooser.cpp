/*
 * A variant set from outside wins, then the forced one, then a comparison of the device's memory
 * with a limit: 1700 gives "md", 1701 "hd". The first answer is kept.
 */
#include "app/bundles/AssetBundleChooser.h"

#include "engine/device/Device.h"

namespace game {

DESCRIBE(AssetBundleChooser) {
    d.base<Scriptlet>();
    d.field("forcedVariant", &AssetBundleChooser::forcedVariant);
}

std::string AssetBundleChooser::choose() const {
    constexpr int leastMemoryForHd = 1701;
    if (!forcedVariant.empty()) return forcedVariant;
    return Device::memoryMb() < leastMemoryForHd ? "md" : "hd";
}

const std::string& AssetBundleChooser::chosenVariant() {
    if (chosenVariant_.empty()) chosenVariant_ = choose();
    return chosenVariant_;
}

}
