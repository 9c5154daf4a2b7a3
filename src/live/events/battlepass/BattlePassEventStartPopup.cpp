/*
 * Registers the popup with the fields of its base alone.
 */
#include "live/events/battlepass/BattlePassEventStartPopup.h"

namespace game {

DESCRIBE(BattlePassEventStartPopup) { d.base<SinglePlayerEventStartPopup>(); }

}
