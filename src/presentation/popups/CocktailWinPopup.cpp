/*
 * Describes the popup as a WinPopup, with nothing added to it.
 */
#include "presentation/popups/CocktailWinPopup.h"

namespace game {

DESCRIBE(CocktailWinPopup) { d.base<WinPopup>(); }

}
