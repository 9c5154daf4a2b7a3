/*
 * Describes a controller that adds nothing to the rules of AdsRewardController.
 */
#include "outreach/adverts/MovesAdsRewardController.h"

namespace game {

DESCRIBE(MovesAdsRewardController) { d.base<AdsRewardController>(); }

}
