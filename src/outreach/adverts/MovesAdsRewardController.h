/*
 * Declares an AdsRewardController that keeps the inherited limits, keys and buttons.
 */
#pragma once

#include "outreach/adverts/AdsRewardController.h"

namespace game {

// Films for moves.
class MovesAdsRewardController : public AdsRewardController {
public:
    static void describe(Describe<MovesAdsRewardController>&);
};

}
