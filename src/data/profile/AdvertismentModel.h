// One ad that was shown, or one visit to a place that offers some.
#pragma once

#include "data/profile/ProfileJson.h"
#include "data/profile/UserSessionModel.h"

namespace game {

struct AdvertismentModel {
    DateTime ShowTime = NO_DATE; // local
    std::string location;
    int sessionId = UserSessionModel::UNKNOWN_ID;

    template<class Visit> void fields(Visit visit) {
        visit("ShowDT", ShowTime);
        visit("Location", location);
        visit("SessionId", sessionId);
    }
};

}
