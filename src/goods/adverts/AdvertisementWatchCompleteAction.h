// What comes of a film that was watched. It stands beside a RewardedAdButton, which runs all of them in their order.
#pragma once

#include "core/game.h"
#include "data/entities/UDModification.h"
#include "engine/base/Action.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class AdvertisementWatchCompleteAction : public Scriptlet {
public:
    virtual void onBeforeAdShow() {}
    // Pays the reward, asked for before the film and called right after it. The scene may be gone by then: it must not need it.
    virtual Action<> payment() { return {}; }
    // What the player sees of it, once the film is gone and the reward is saved.
    virtual void onWatchSuccessfullyComplete() = 0;
    virtual void onWatchFailed() {}
    static void describe(Describe<AdvertisementWatchCompleteAction>&);

protected:
    // Also while a talk holds back other changes. The mark is that of a Claim.
    static Action<> paymentOf(UDModifications goods, const std::string& mark = {});
};

}
