#pragma once

#include "presentation/popups/WinPopup.h"

namespace game {

// The end of a level that counts for the cocktail, for a blueprint of its own.
class CocktailWinPopup : public WinPopup {
public:
    static void describe(Describe<CocktailWinPopup>&);
};

}
