// Boosts for the next try, offered to a player who gives a level up after he has lost three times in a row. Each kind comes
// once a level, and only to those who have none left and can pay for it.
#pragma once

#include "models/catalogue/LvlModel.h"

namespace game {

class AmuletOffer {
public:
    static constexpr int firstLevel = 26, lossesInARow = 3;

    // The popup that sells them; empty: there is no offer. It counts as made.
    static std::string takePopupFor(const LvlModel& level);
    static std::vector<std::string> owned(); // those of these boosts that the player has
};

}
