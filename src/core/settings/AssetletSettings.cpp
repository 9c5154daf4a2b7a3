/*
 * Loads a class's settings asset by name and cuts the folder out of its link.
 */
#include "core/settings/AssetletSettings.h"

#include "engine/assets/Assets.h"

namespace game {

DESCRIBE(AssetletSettings) {
    d.base<Assetlet>();
    d.field("link", &AssetletSettings::link);
}

Ref<AssetletSettings> AssetletSettings::getSettings(const Type& type) {
    return Assets::load<AssetletSettings>(type.name() + "Settings");
}

// A fullPath "A/B/C" gives "A/B"; one without a slash gives an empty path.
std::string AssetletSettings::path() const {
    size_t slash = link.fullPath.rfind('/');
    return slash == std::string::npos ? "" : link.fullPath.substr(0, slash);
}

}
