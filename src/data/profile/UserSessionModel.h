// One stretch of time in which the player played.
#pragma once

#include "data/profile/ProfileJson.h"

namespace game {

struct UserSessionModel {
    static constexpr int unknownId = -1;

    int localID = unknownId;
    DateTime startTime = noDate, endTime = noDate; // local; the end as of the last save
    std::string exitSceneName;
    int lifeCount = 0;
    std::string exitLevel; // the last that was played

    template<class Visit> void fields(Visit visit) {
        visit("ID", localID);
        visit("StartTime", startTime);
        visit("EndTime", endTime);
        visit("ExitSceneName", exitSceneName);
        visit("LifeCount", lifeCount);
        visit("ExitLevel", exitLevel);
    }
};

}
