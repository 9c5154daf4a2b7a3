// One purchase, as the game server lists it.
#pragma once

#include "data/profile/ProfileJson.h"

namespace game {

struct PurchaseModel {
    DateTime date = noDate;
    std::string product, price;

    template<class Visit> void fields(Visit visit) {
        visit("Date", date);
        visit("Product", product);
        visit("Price", price);
    }
};

}
