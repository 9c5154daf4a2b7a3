/*
 * Describes the popup as a WinPopup without fields of its own.
 */
#include "presentation/popups/ChestWinPopup.h"

namespace game {

DESCRIBE(ChestWinPopup) { d.base<WinPopup>(); }

}
