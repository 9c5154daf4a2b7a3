// Where the assets of a class lie: a built-in asset that is named after the class, with "Settings" behind it.
//
//   asset: AssetletSettings                                        content/resources/PicturesListSettings.asset.yaml
//   link: {fullPath: PicturesList, assetBundleName: resources}
#pragma once

#include "core/util/PathAndBundleNamePair.h"
#include "engine/assets/Assetlet.h"
#include "engine/base/Describe.h"

namespace game {

class AssetletSettings : public Assetlet {
public:
    static Ref<AssetletSettings> getSettings(const Type& type); // absent when the class has none

    PathAndBundleNamePair link;
    std::string path() const; // the folder that the link leads into

    static void describe(Describe<AssetletSettings>&);
};

}
