// Where the pictures lie that conversations show, by their short names.
#pragma once

#include "ui/bundles/LoadableAssetlet.h"

namespace game {

class PicturesList : public LoadableAssetlet<PicturesList> {
public:
    std::vector<PathAndBundleNamePair> picturesList;

    const PathAndBundleNamePair* getPictureInfo(std::string_view name) const; // null: unknown, and logged

    static void describe(Describe<PicturesList>&);
};

}
