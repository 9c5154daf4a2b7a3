// Films for moves.
#pragma once

#include "outreach/adverts/AdsRewardController.h"

namespace game {

// Gives AdsRewardController a type and description of its own, and changes nothing else.
class MovesAdsRewardController : public AdsRewardController {
public:
    static void describe(Describe<MovesAdsRewardController>&);
};

}
