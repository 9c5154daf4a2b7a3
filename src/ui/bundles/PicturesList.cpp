/*
 * Finds the link to a picture by its short name, with a linear search.
 */
#include "ui/bundles/PicturesList.h"

#include "engine/base/Log.h"

namespace game {

DESCRIBE(PicturesList) {
    d.base<Assetlet>();
    d.field("picturesList", &PicturesList::picturesList);
}

const PathAndBundleNamePair* PicturesList::getPictureInfo(std::string_view name) const {
    auto found = std::ranges::find(picturesList, name, &PathAndBundleNamePair::shortName);
    // Of equal names the first counts. The pointer holds only until picturesList changes.
    if (found != picturesList.end()) return &*found;
    Log::info("This picture does not exist");
    return nullptr;
}

}
