/*
 * Registers the popup under its base, with no fields or calls of its own.
 */
#include "live/bonuses/BonusPopup.h"

namespace game {

DESCRIBE(BonusPopup) { d.base<BusyPopup>(); }

}
