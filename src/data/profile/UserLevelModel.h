// One attempt at a level.
#pragma once

#include "data/profile/ProfileJson.h"

namespace game {

struct UserLevelModel {
    bool IsCompleted = false; // it had been won before
    std::string Episode, Level;
    DateTime StartTime = NO_DATE, EndTime = NO_DATE; // local
    bool IsWin = false;
    int stars = 0;
    float progress = 0; // of the goals, 0 to 1
    int movesTotal = 0, movesUsed = 0;
    std::vector<std::string> UsedBoosts;

    template<class Visit> void fields(Visit visit) {
        visit("IsCompleted", IsCompleted);
        visit("Episode", Episode);
        visit("Level", Level);
        visit("StartTime", StartTime);
        visit("EndTime", EndTime);
        visit("IsWin", IsWin);
        visit("stars", stars);
        visit("progress", progress);
        visit("UsedBoosts", UsedBoosts);
        visit("movesTotal", movesTotal);
        visit("movesUsed", movesUsed);
    }
};

}
