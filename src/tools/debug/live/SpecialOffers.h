// What tools and acts do with the special offers.
#pragma once

#include "core/game.h"

namespace game {

class SpecialOffers {
public:
    // As if the player had seen none of them yet. Their pauses may stay.
    static void forget(bool alsoPauses);
};

}
