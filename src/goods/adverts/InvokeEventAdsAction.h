// Tells code how a film went.
#pragma once

#include "goods/adverts/AdvertisementWatchCompleteAction.h"

namespace game {

// Turns both outcomes of a film into one event, raised with true after a watched one and with
// false after a failed one.
class InvokeEventAdsAction : public AdvertisementWatchCompleteAction {
public:
    Event<bool> success;

    void onWatchSuccessfullyComplete() override { success.raise(true); }
    void onWatchFailed() override { success.raise(false); }
    static void describe(Describe<InvokeEventAdsAction>&);
};

}
