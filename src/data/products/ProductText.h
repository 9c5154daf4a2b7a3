// A product as people write it, a line each in content/products/*.products:
//
//   add_moves_8: 8 additionalMoves, 1 amuletBomb, for 80 gold
//   life_unlim_24h: life for 24 h                    lives without end for so long; also "30 min"
//   gold_pack_1: 300 gold, for $0.99 or 89,00 ₽      sold in a store, in each country for its money
//   skip_level: nothing, for 400 gold                what it does is for the code to know
#pragma once

#include "core/game.h"

namespace game {

struct ProductText {
    struct Thing {
        std::string resource;
        int amount;
        bool isUnlimited = false; // for so many seconds
    };
    struct Money {
        std::string currency, amount; // "RUB", "89,00"
    };

    std::string name;
    std::vector<Thing> things;
    std::optional<Thing> price;
    std::vector<Money> money;

    static ProductText read(std::string_view line); // throws an Error that says what is wrong

private:
    void addThing(std::string_view text);
    void addPrice(std::string_view text);
};

}
