// Those that aren't on the device are left out, or waited for.
#pragma once

#include "app/bundles/IAssetBundleLoader.h"
#include "engine/base/Steplet.h"

namespace game {

class AssetBundleLoader : public IAssetBundleLoader {
public:
    AssetBundleLoader(std::vector<std::string> names, bool waitForDownload)
        : names_(std::move(names)), waitForDownload_(waitForDownload) {}

    void load(Action<> loadCallback, bool markBundlesAsImmortal = false) override;

    // The same as a routine.
    static Steplet loadRequestedBundles(std::vector<std::string> names, bool waitForDownload,
                                        Action<> loadCallback = {});

private:
    const std::vector<std::string> names_;
    const bool waitForDownload_;
};

}
