// Runs what code has set.
#pragma once

#include "goods/adverts/AdvertisementWatchCompleteAction.h"

namespace game {

// Keeps one callback for a successful watch: a second initCallback replaces the first, and it has
// to be set before the film completes.
class GiveDoubleRewardAction : public AdvertisementWatchCompleteAction {
public:
    void initCallback(Action<> callback) { callback_ = std::move(callback); }

    void onWatchSuccessfullyComplete() override { callback_(); }
    static void describe(Describe<GiveDoubleRewardAction>&);

private:
    Action<> callback_;
};

}
