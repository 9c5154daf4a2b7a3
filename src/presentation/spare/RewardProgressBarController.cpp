/*
 * Registers the bar under ProgressBarController, with no fields of its own.
 */
#include "presentation/spare/RewardProgressBarController.h"

namespace game {

DESCRIBE(RewardProgressBarController) { d.base<ProgressBarController>(); }

}
