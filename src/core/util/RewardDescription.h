#pragma once

#include "core/game.h"

namespace game {

// A line of a reward, for showing it.
struct RewardDescription {
    std::string name;
    int count = 0;
    std::string localizationKey;
    int multiplier = 1;
    int appliedCount = 0;
};

}
