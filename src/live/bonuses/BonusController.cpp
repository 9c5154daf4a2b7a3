/*
 * Describes what the kinds of bonus share, their icon; type and model come from the derived
 * classes.
 */
#include "live/bonuses/BonusController.h"

namespace game {

DESCRIBE(BonusController) {
    d.base<Scriptlet>();
    d.field("bonusButton", &BonusController::bonusButton);
}

}
