// What the player does at Ilka's stall.
#pragma once

#include "goods/claims/PlayerWallet.h"
#include "live/events/collect/CollectSinglePlayerEvent.h"
#include "tests/support/EventPlay.h"

namespace game {

class StallPlay : public EventPlay {
public:
    using EventPlay::EventPlay;

    static Ref<CollectSinglePlayerEvent> stall() { return event<CollectSinglePlayerEvent>("collect"); }
    void bring(int amount) const { // so much of each kind has burst in a won level
        for (auto& element : stall()->collectedData()) stall()->temporaryCollectedData[element.view] = amount;
        stall()->collectLevel();
    }
    // Until so many are done; gives the gold that they paid.
    int fillOrders(int count) const {
        int gold = 0;
        for (int i = 0; i < 100 && stall()->levelsProgress() < count; ++i) {
            while (stall()->activateNewOrder() >= 0) {
            }
            for (auto& element : std::vector(stall()->collectedData()))
                stall()->convertCollectedTargets(element.view, stall()->missing(element.view));
            gold += stall()->completeOrder(0);
        }
        return gold;
    }
    static int gold() { return PlayerWallet::of("gold")->value(); }
};

}
