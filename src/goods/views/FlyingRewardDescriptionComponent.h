// On the picture of a reward: where it flies to, and how.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class FlyingRewardDescriptionComponent : public Scriptlet {
public:
    std::string destinationName; // of a FlyingRewardDestination: mostly the resource
    std::string presetName = "reward";
    int amount = 1; // as many pictures fly, up to the number that the preset allows

    static void describe(Describe<FlyingRewardDescriptionComponent>&);
};

}
