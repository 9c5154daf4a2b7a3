// A boost for the next try, offered to a player who gives a level up. Each comes once a level, and only to those who have
// none left and can pay for it.
#pragma once

#include "models/catalogue/LvlModel.h"

namespace game {

class AmuletOffer {
public:
    static constexpr int lossesInARow = 3; // that a level needs from the 26th on

    // The popup that sells it; empty: there is no offer. It counts as made.
    static std::string takePopupFor(const LvlModel& level);
};

}
