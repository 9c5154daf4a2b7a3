#pragma once

#include "engine/scene/Scriptlet.h"

namespace game {

// On the picture of a reward: where it flies to, and how.
class FlyingRewardDescriptionComponent : public Scriptlet {
public:
    std::string destinationName; // of a FlyingRewardDestination: mostly the resource
    std::string presetName = "reward";
    int amount = 1; // what its counter grows by. Gold flies as several coins

    static void describe(Describe<FlyingRewardDescriptionComponent>&);
};

}
