// One kind of free reward, as the game's parameters have it.
#pragma once

#include "live/bonuses/BonusUserData.h"

namespace game {

class BonusModel {
public:
    virtual ~BonusModel() = default;
    virtual std::string name() const = 0;
    virtual std::string popupName() const = 0;
    virtual const BonusUserData& userData() const = 0;

    virtual bool isPopupDue() const { return false; }    // it opens by itself
    virtual bool isButtonNeeded() const { return true; } // as long as it can be taken
    virtual void onPopupOpened() {}
    virtual void onPopupClosed() {}
    virtual void onDateTimeChanged() {} // the clock was set
};

}
