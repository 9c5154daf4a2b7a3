// What the start brings into being, in this order; content/resources/Services.asset.yaml lists it. An entry is a class, see
// IStartService, or the blueprint of a node that outlives the scenes.
#pragma once

#include "core/registry/SingletonAssetlet.h"

namespace game {

class Services : public SingletonAssetlet<Services> {
public:
    std::vector<std::string> beforeLobby;
    std::vector<std::string> inLobby; // what its first second doesn't need
    // Of these the blueprints that remember something of the player: they are made anew when another progress has come.
    std::vector<std::string> ofPlayer;

    static void describe(Describe<Services>&);
};

}
