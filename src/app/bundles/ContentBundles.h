// Opens the bundles that stay open, at the start. What isn't on the device yet comes in when it has been fetched.
#pragma once

#include "app/bundles/RuxaAssetBundleLoader.h"
#include "core/ports/IStartService.h"
#include "engine/base/Type.h"

namespace game {

class ContentBundles : public IStartService {
public:
    void make() override;
    bool isReadyForLobby() const override { return loader_->existingBundlesLoaded(); }
    static void describe(Describe<ContentBundles>&);

private:
    std::shared_ptr<RuxaAssetBundleLoader> loader_;
};

}
