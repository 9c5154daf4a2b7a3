// Tells the player's profile what was bought. A game server does the same at each log-in; whoever knows more purchases
// counts, as it may not have heard of the latest, and knows those of a progress that was given up.
#pragma once

#include "core/game.h"

namespace game {

class PurchaseJournal;

class PurchaseStatistics {
public:
    static void update(const PurchaseJournal& journal);
};

}
