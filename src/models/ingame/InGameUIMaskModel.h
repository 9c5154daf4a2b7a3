// What an accent of the level's screen raises above the rest.
#pragma once

#include "models/ingame/IntVector2.h"

namespace game {

struct InGameUIMaskModel {
    std::vector<int> visibleTargetIndexes; // of the current goals
    bool isShowResource = false;           // the counter of the moves
    bool isShowStarBar = false, isShowScores = false;
    std::vector<int> visibleBoostIndexes;
    std::vector<IntVector2> cellPos; // in the whole grid

    friend bool operator==(const InGameUIMaskModel&, const InGameUIMaskModel&) = default;
};

}
