// One stretch of time in which the player played.
#pragma once

#include "data/profile/ProfileJson.h"

namespace game {

struct UserSessionModel {
    static constexpr int UNKNOWN_ID = -1;

    int LocalID = UNKNOWN_ID;
    DateTime StartTime = NO_DATE, EndTime = NO_DATE; // local; the end as of the last save
    std::string ExitSceneName;
    int LifeCount = 0;
    std::string ExitLevel; // the last that was played

    template<class Visit> void fields(Visit visit) {
        visit("ID", LocalID);
        visit("StartTime", StartTime);
        visit("EndTime", EndTime);
        visit("ExitSceneName", ExitSceneName);
        visit("LifeCount", LifeCount);
        visit("ExitLevel", ExitLevel);
    }
};

}
