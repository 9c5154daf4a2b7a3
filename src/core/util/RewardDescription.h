#pragma once

#include "core/game.h"

namespace game {

// A line of a reward, for showing it.
struct RewardDescription {
    std::string name;
    int count = 0;
    std::string localizationKey;
    int Multiplier = 1;
    int AppliedCount = 0;
};

}
