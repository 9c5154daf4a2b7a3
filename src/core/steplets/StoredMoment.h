// Players set their clock ahead for lives, and back again. A moment that was stored meanwhile lies farther ahead than it can,
// and what waits for it would never end, or begin anew at each start. So stored moments are read here, which corrects them
// for good:
//
//   auto last = StoredMoment::date(lastKey, DateTimeProvider::now());     it has happened, so it can't lie ahead at all
//   if (StoredMoment::correct(end_, now + length)) save();                at most so far
#pragma once

#include "core/util/DateTime.h"

namespace game {

class StoredMoment {
public:
    // True: it lay behind the farthest moment that is possible. It is that one now, and has to be saved.
    template<class Time> static bool correct(Time& moment, std::type_identity_t<Time> farthest) {
        if (moment <= farthest) return false;
        moment = farthest;
        return true;
    }

    // Of the player's prefs, in which it is corrected, too. `now` is of the same kind: local or UTC.
    static std::optional<DateTime> date(const std::string& pref, DateTime now,
                                        std::chrono::seconds ahead = {}); // nothing: there is none
    static int64_t unixTime(const std::string& pref, int64_t ahead = 0);  // 0: there is none
};

}
