// One ad that was shown, or one visit to a place that offers some.
#pragma once

#include "data/profile/ProfileJson.h"
#include "data/profile/UserSessionModel.h"

namespace game {

struct AdvertismentModel {
    DateTime showTime = noDate; // local
    std::string location;
    int sessionId = UserSessionModel::unknownId;

    template<class Visit> void fields(Visit visit) {
        visit("ShowDT", showTime);
        visit("Location", location);
        visit("SessionId", sessionId);
    }
};

}
