// One purchase, as the game server lists it.
#pragma once

#include "data/profile/ProfileJson.h"

namespace game {

struct PurchaseModel {
    DateTime Date = NO_DATE;
    std::string Product, Price;

    template<class Visit> void fields(Visit visit) {
        visit("Date", Date);
        visit("Product", Product);
        visit("Price", Price);
    }
};

}
