// Prices as the store writes them, each for its country: "$4.99", "1 799,00 ₽", "4,99 €".
#pragma once

#include "core/game.h"

namespace game {

class PriceText {
public:
    static std::string shown(
        std::string price); // "1 799 р.": what no font has, or nobody needs, is written otherwise
    // Another amount, written like that price: "9,98 €".
    static std::string like(const std::string& price, double amount);
};

}
