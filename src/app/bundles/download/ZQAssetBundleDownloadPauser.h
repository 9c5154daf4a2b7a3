// Lets a new player win some levels before anything is fetched.
#pragma once

#include "app/bundles/download/AssetBundleDownloadPauser.h"

namespace game {

class ZQAssetBundleDownloadPauser : public AssetBundleDownloadPauser {
public:
    static constexpr int levelsBeforeStart = 2;

    Steplet pauseBeforeStart() override;
    Steplet pauseInProcess(int index, AssetBundleDownloadInfo info) override;

    static void describe(Describe<ZQAssetBundleDownloadPauser>&);
};

}
