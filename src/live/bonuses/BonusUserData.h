// What the player's data remembers of a free reward that is there once in a bonus day. Such a day begins at the reset hour,
// by the clock on the player's wall.
#pragma once

#include "core/util/DateTime.h"
#include "goods/claims/Claims.h"

namespace game {

class BonusUserData {
public:
    static constexpr const char* lastReceivedKey = "DailyBonusLastReceivedTimeStamp"; // Unix time

    BonusUserData(int resetHour, int availableFromLevel)
        : resetHour_(resetHour), availableFromLevel_(availableFromLevel) {}
    virtual ~BonusUserData() = default;

    bool isAvailable() const; // it can be taken now
    bool isUnlocked() const;  // the player has come far enough
    // 0: never. One that lies in the future, since the clock was ahead, becomes the present.
    int lastTimeStamp() const;
    DateTime lastDateTime() const;
    DateTime nextDateTime() const;       // the first moment at which the next one may be taken
    DateTime futureNextDateTime() const; // when the next bonus day begins
    DateTime day() const;                // the present one

    virtual UDModifications receipt() const;       // saved together with the goods
    Claim claim(const ProductModel& parcel) const; // with it

protected:
    static std::shared_ptr<UDModification> prefChange(const std::string& key, const std::string& text);

private:
    int resetHour_, availableFromLevel_;
};

}
