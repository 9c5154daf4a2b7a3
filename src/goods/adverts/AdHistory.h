// The player's memory of films, by age. What lies in the future, since the clock was ahead, doesn't count.
#pragma once

#include "data/profile/UserProfileController.h"

namespace game {

class AdHistory {
public:
    using Models = std::vector<AdvertismentModel>;
    static constexpr double never = std::numeric_limits<double>::infinity();

    static std::shared_ptr<UserProfileProvider> profile(); // null: there is none yet
    static int currentSession();

    // At most so many seconds old; an empty location means all of them.
    static int count(const Models& models, double seconds, const std::string& location = {});
    static double youngest(const Models& models, const std::string& location = {}); // seconds
    static double secondsSince(DateTime time); // never, when it is yet to come

    // Remembers a film as seen, on the disk once what it was paid with is there.
    static void add(const std::string& location, int sessionId = UserSessionModel::unknownId);
};

}
