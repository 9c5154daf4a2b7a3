// Hides a part of the island whose pictures are in a bundle that hasn't been opened yet. Once it is, the fog goes for good.
#pragma once

#include "lobby/fog/AbstractFogOfWar.h"

namespace game {

class BundleDependantFogOfWar : public AbstractFogOfWar {
public:
    std::string assetBundleName;

    bool shouldBeActive() const override;
    void enableFog() override { node()->setActive(true); }
    void disableFog(float = 0) override { destroy(node()); }

    static void describe(Describe<BundleDependantFogOfWar>&);
};

}
