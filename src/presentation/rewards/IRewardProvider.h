// Pays one kind of thing for a level. It names what changes; who asks saves that together with the level's end.
#pragma once

#include "data/entities/UDModification.h"

namespace game {

struct RewardDescription {
    std::string name; // of the resource
    std::string localizationKey = {};
    int count = 0;
    int multiplier = 1; // is told to the player. It is in the count already
    int appliedCount = 0;
};

class IRewardProvider {
public:
    enum class GameState { Prelose, Win };

    virtual ~IRewardProvider() = default;

    // All that the level pays. The changes hold what none of the earlier calls has had.
    virtual std::vector<RewardDescription> applyRewards(GameState state, UDModifications& changes) = 0;
};

}
