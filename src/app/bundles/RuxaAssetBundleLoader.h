// Opens first what is on the device, calls back, and then opens the others as they arrive.
#pragma once

#include "app/bundles/IAssetBundleLoader.h"
#include "engine/base/Steplet.h"

namespace game {

class RuxaAssetBundleLoader : public IAssetBundleLoader,
                              public std::enable_shared_from_this<RuxaAssetBundleLoader> {
public:
    explicit RuxaAssetBundleLoader(std::vector<std::string> names) : names_(std::move(names)) {}

    void load(Action<> loadCallback, bool markBundlesAsImmortal = false) override;
    bool existingBundlesLoaded() const { return existingBundlesLoaded_; }

private:
    Steplet loading(Action<> loadCallback);

    const std::vector<std::string> names_;
    bool existingBundlesLoaded_ = false;
};

}
