/*
 * Describes the type by its base class alone, without fields.
 */
#include "outreach/spare/MovesAdsRewardController.h"

namespace game {

DESCRIBE(MovesAdsRewardController) { d.base<AdsRewardController>(); }

}
