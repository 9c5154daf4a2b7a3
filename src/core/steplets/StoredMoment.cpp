/*
 * Reads moments from the player's prefs and saves a corrected one when it lies beyond the limit. A
 * missing or unreadable text gives nothing for a date and 0 for a Unix time.
 */
#include "core/steplets/StoredMoment.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/TimeUtils.h"
#include "engine/base/Text.h"

namespace game {

std::optional<DateTime> StoredMoment::date(const std::string& pref, DateTime now,
                                           std::chrono::seconds ahead) {
    auto prefs = D::i<IPersistentPrefs>();
    auto moment = prefs ? parseDateTime(prefs->getString(pref, "")) : std::nullopt;
    // At 12:00 with one hour ahead, a stored 15:00 becomes 13:00 and is written back, while 12:30
    // stays untouched.
    if (moment && correct(*moment, now + ahead)) prefs->setString(pref, toText(*moment));
    return moment;
}

int64_t StoredMoment::unixTime(const std::string& pref, int64_t ahead) {
    auto prefs = D::i<IPersistentPrefs>();
    int64_t moment = prefs ? Text::parse<int64_t>(prefs->getString(pref, "")).value_or(0) : 0;
    if (correct(moment, TimeUtils::getUnixTimeStamp() + ahead)) prefs->setString(pref, Text::toText(moment));
    return moment;
}

}
