// Films for lives: for who lacks some, has come far enough, and has never paid.
#pragma once

#include "outreach/adverts/AdsRewardController.h"

namespace game {

class LivesAdsRewardController : public AdsRewardController {
public:
    static constexpr int firstLevel = 20;

    bool needToShowAds() override;
    static void describe(Describe<LivesAdsRewardController>&);
};

}
