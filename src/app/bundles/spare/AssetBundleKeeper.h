// Keeps a bundle from being closed, for as long as this component lives.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class AssetBundleKeeper : public Scriptlet {
public:
    std::string assetBundleName;

    void setup(std::string bundleName); // throws when it keeps one already
    void tryKeepBundle();

    void onStart() override { tryKeepBundle(); }
    void onDestroy() override;
    static void describe(Describe<AssetBundleKeeper>&);

private:
    bool referenceAdded_ = false;
};

}
