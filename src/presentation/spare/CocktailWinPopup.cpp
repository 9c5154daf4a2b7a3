/*
 * Gives WinPopup a second described type, with no fields added.
 */
#include "presentation/spare/CocktailWinPopup.h"

namespace game {

DESCRIBE(CocktailWinPopup) { d.base<WinPopup>(); }

}
