// From which level on the player may use each boost. Ask FMResourcesController, which knows what the game server has
// changed for the player's focus group.
#pragma once

#include "core/registry/SingletonAssetlet.h"

namespace game {

class BoostOpenings : public SingletonAssetlet<BoostOpenings> {
public:
    struct Opening {
        std::string resource;  // empty: called like the parameter
        int level = -1;        // 0: there from the start; -1: no level opens it, unless the server names one
        std::string parameter; // of the focus group, with the server's own level

        static void describe(Describe<Opening>&);
    };
    std::vector<Opening> boosts;

    void onLoaded() override;
    static void describe(Describe<BoostOpenings>&);
};

}
