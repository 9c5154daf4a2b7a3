// The end of a level that counts for the cocktail, for a blueprint of its own.
#pragma once

#include "presentation/popups/WinPopup.h"

namespace game {

class CocktailWinPopup : public WinPopup {
public:
    static void describe(Describe<CocktailWinPopup>&);
};

}
