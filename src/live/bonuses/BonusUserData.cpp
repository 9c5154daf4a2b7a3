#include "live/bonuses/BonusUserData.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/StoredMoment.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/Player.h"
#include "data/prefs/PersistentPrefModel.h"
#include "engine/base/Text.h"

namespace game {

bool BonusUserData::isUnlocked() const { return Player::level() >= availableFromLevel_; }

int BonusUserData::lastTimeStamp() const { return int(StoredMoment::unixTime(lastReceivedKey)); }

DateTime BonusUserData::lastDateTime() const {
    auto toLocal = DateTimeProvider::now() - DateTimeProvider::utcNow();
    return TimeUtils::unixTimeStamp2DateTime(lastTimeStamp()) +
           std::chrono::round<std::chrono::minutes>(toLocal);
}

DateTime BonusUserData::nextDateTime() const {
    using namespace std::chrono;
    auto last = lastDateTime();
    auto day = floor<days>(last);
    if (last - day >= hours(resetHour_)) day += days(1);
    return day + hours(resetHour_);
}

DateTime BonusUserData::futureNextDateTime() const {
    using namespace std::chrono;
    auto now = DateTimeProvider::now(), reset = DateTime(floor<days>(now) + hours(resetHour_));
    return std::max(nextDateTime(), now < reset ? reset : reset + days(1));
}

DateTime BonusUserData::day() const {
    return std::chrono::floor<std::chrono::days>(DateTimeProvider::now() - std::chrono::hours(resetHour_));
}

bool BonusUserData::isAvailable() const { return DateTimeProvider::now() >= nextDateTime(); }

Claim BonusUserData::claim(const ProductModel& parcel) const {
    return {.mark = Text::format("parcel.{0}.{1}", lastTimeStamp(), parcel.name()), .together = receipt()};
}

UDModifications BonusUserData::receipt() const {
    return {prefChange(lastReceivedKey, Text::toText(TimeUtils::getUnixTimeStamp()))};
}

std::shared_ptr<UDModification> BonusUserData::prefChange(const std::string& key, const std::string& text) {
    return UDModification::createStringUDModification<PersistentPrefModel>(
        key, PersistentPrefUserData::dataFieldName, text);
}

}
