#include "live/bonuses/BonusUserData.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StoredMoment.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/Player.h"
#include "data/prefs/PersistentPrefModel.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"

namespace game {

bool BonusUserData::isUnlocked() const { return Player::level() >= availableFromLevel_; }

int64_t BonusUserData::lastTimeStamp() const { return StoredMoment::unixTime(lastReceivedKey); }

// Older games note no time on the wall: then it is that of the zone here.
DateTime BonusUserData::lastDateTime() const {
    auto last = TimeUtils::unixTimeStamp2DateTime(lastTimeStamp());
    std::string stamp = Text::toText(lastTimeStamp()) + ",",
                noted = D::i<IPersistentPrefs>()->getString(lastOnWallKey, "");
    auto onWall = noted.starts_with(stamp) ? parseDateTime(noted.substr(stamp.size())) : std::nullopt;
    return onWall.value_or(last + Device::utcOffset(last));
}

DateTime BonusUserData::nextDateTime() const { return endOf(dayOf(lastDateTime())); }
DateTime BonusUserData::futureNextDateTime() const { return std::max(nextDateTime(), endOf(day())); }
bool BonusUserData::isAvailable() const { return DateTimeProvider::now() >= nextDateTime(); }
bool BonusUserData::isDayMissed() const {
    return DateTimeProvider::now() >= nextDateTime() + std::chrono::days(1);
}

// What two devices call alike counts once when they meet. Who comes each day calls a parcel by the last one, as older games do.
// Else another device may have had that one, and the parcel has the name of its day.
Claim BonusUserData::claim(const ProductModel& parcel) const {
    std::string which = isDayMissed() ? toText(day(), "yyyy-MM-dd") : Text::toText(lastTimeStamp());
    return {.mark = Text::format("parcel.{0}.{1}", which, parcel.name()), .together = receipt()};
}

UDModifications BonusUserData::receipt() const {
    std::string stamp = Text::toText(TimeUtils::getUnixTimeStamp());
    return {prefChange(lastReceivedKey, stamp),
            prefChange(lastOnWallKey, stamp + "," + toText(DateTimeProvider::now()))};
}

std::shared_ptr<UDModification> BonusUserData::prefChange(const std::string& key, const std::string& text) {
    return UDModification::createStringUDModification<PersistentPrefModel>(
        key, PersistentPrefUserData::dataFieldName, text);
}

}
