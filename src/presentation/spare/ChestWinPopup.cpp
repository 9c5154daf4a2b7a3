/*
 * Registers the popup under WinPopup and adds no fields to it.
 */
#include "presentation/spare/ChestWinPopup.h"

namespace game {

DESCRIBE(ChestWinPopup) { d.base<WinPopup>(); }

}
