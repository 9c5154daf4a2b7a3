#pragma once

#include "live/bonuses/BonusUserData.h"

namespace game {

// One kind of free reward, as the game's parameters have it.
class BonusModel {
public:
    virtual ~BonusModel() = default;
    virtual std::string name() const = 0;
    virtual std::string popupName() const = 0;
    virtual const BonusUserData& userData() const = 0;
    virtual bool isPopupDue() const { return false; } // it opens by itself
    virtual void onPopupOpened() {}
};

}
