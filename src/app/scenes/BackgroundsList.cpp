/*
 * Draws a loading background by chance, or gives the main one where the bundle can't be used.
 */
#include "app/scenes/BackgroundsList.h"

#include "engine/base/Random.h"
#include "engine/device/Device.h"

namespace game {

DESCRIBE(BackgroundsList) {
    d.base<Assetlet>();
    d.field("mainLoader", &BackgroundsList::mainLoader);
    d.field("backgroundsList", &BackgroundsList::backgroundsList);
}

const PathAndBundleNamePair& BackgroundsList::getRandomBackground(bool isBundle) const {
    static Random chance(uint64_t(Device::utcNow().time_since_epoch().count())); // not that of the levels
    int count = int(backgroundsList.size());
    // With three in the list the draw gives 0 to 3, and 3 means mainLoader; an empty list leaves
    // only that.
    int chosen = isBundle ? chance.range(0, count + 1) : count;
    return chosen == count ? mainLoader : backgroundsList[size_t(chosen)];
}

}
