// One attempt at a level.
#pragma once

#include "data/profile/ProfileJson.h"

namespace game {

struct UserLevelModel {
    bool isCompleted = false; // it had been won before
    std::string episode, level;
    DateTime startTime = noDate, endTime = noDate; // local
    bool isWin = false;
    int stars = 0;
    float progress = 0; // of the goals, 0 to 1
    int movesTotal = 0, movesUsed = 0;
    std::vector<std::string> usedBoosts;

    // Neither played now nor cut off.
    bool isOver() const { return endTime != noDate && endTime != startTime; }

    template<class Visit> void fields(Visit visit) {
        visit("IsCompleted", isCompleted);
        visit("Episode", episode);
        visit("Level", level);
        visit("StartTime", startTime);
        visit("EndTime", endTime);
        visit("IsWin", isWin);
        visit("stars", stars);
        visit("progress", progress);
        visit("UsedBoosts", usedBoosts);
        visit("movesTotal", movesTotal);
        visit("movesUsed", movesUsed);
    }
};

}
