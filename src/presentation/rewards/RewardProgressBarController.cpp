/*
 * Adds no fields of its own to those of its base.
 */
#include "presentation/rewards/RewardProgressBarController.h"

namespace game {

DESCRIBE(RewardProgressBarController) { d.base<ProgressBarController>(); }

}
