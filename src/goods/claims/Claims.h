// The one way in which this game pays: a pack for money, a hammer for gold, a chest, a prize, a friend's gift. Price, goods
// and what remembers that they were given are one change, so a kill at any moment gives all of it or nothing, and never
// twice.
//
//   Claims::pay(*product, {.id = "tournament.14.place", .together = {leagueOfTheNextOne}});
//
// First it is paid, then it is shown.
#pragma once

#include "data/products/ProductModel.h"

namespace game {

struct Claim {
    std::string id =
        {}; // the persistent pref that says it is paid. Empty: `together` sees to it that it isn't due again
    // What it is given for, in words that all devices of the player know. So its amounts count once, also when two of them
    // have paid before they meet: see Gift.
    std::string mark = {};
    UDModifications together = {}; // what the feature notes of it: saved with the goods, or not at all
    bool mayWait = true; // for the end of a conversation. False for what a store has taken money for
};

class Claims {
public:
    // Whether the player has its price in gold, or other resources. What gives something in place of taking it is no price.
    static bool canPay(const ProductModel& product);
    // False: it was paid before, costs too much, can't be given now, or the player's data isn't there yet. Nothing has
    // changed.
    static bool pay(const ProductModel& product, const Claim& claim = {});
    static bool isPaid(const std::string& id);
    static void forget(const std::string& prefix); // marks of what can never be due again

    // What is to be paid together with other things, under a mark of its own: see Claim::mark.
    static UDModifications givenOnce(UDModifications goods, const std::string& mark);

    // The same change, for who saves it together with more, as a conversation does.
    static UDModifications changes(const ProductModel& product, const Claim& claim = {});
};

}
