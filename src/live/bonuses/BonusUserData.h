// What the player's data remembers of a free reward that is there once in a bonus day. Such a day begins at the reset hour,
// by the clock on the player's wall.
#pragma once

#include "core/steplets/DateTimeProvider.h"
#include "goods/claims/Claims.h"

namespace game {

class BonusUserData {
public:
    static constexpr const char *lastReceivedKey = "DailyBonusLastReceivedTimeStamp", // Unix time
        *lastOnWallKey = "DailyBonusLastReceivedOnWall"; // that, and the time on the player's wall

    BonusUserData(int resetHour, int availableFromLevel)
        : resetHour_(resetHour), availableFromLevel_(availableFromLevel) {}
    virtual ~BonusUserData() = default;

    bool isAvailable() const; // it can be taken now
    bool isUnlocked() const;  // the player has come far enough
    // 0: never. One that lies in the future, since the clock was ahead, becomes the present.
    int64_t lastTimeStamp() const;
    DateTime lastDateTime() const;       // where the player was then
    DateTime nextDateTime() const;       // the first moment at which the next one may be taken
    DateTime futureNextDateTime() const; // when the next bonus day begins
    DateTime day() const { return dayOf(DateTimeProvider::now()); }
    bool isDayMissed() const; // since the last one

    virtual UDModifications receipt() const;       // saved together with the goods
    Claim claim(const ProductModel& parcel) const; // with it

protected:
    static std::shared_ptr<UDModification> prefChange(const std::string& key, const std::string& text);

private:
    DateTime dayOf(DateTime moment) const {
        return std::chrono::floor<std::chrono::days>(moment - std::chrono::hours(resetHour_));
    }
    DateTime endOf(DateTime day) const { return day + std::chrono::days(1) + std::chrono::hours(resetHour_); }

    int resetHour_, availableFromLevel_;
};

}
