// The names of this game's resources, beside the standard ones.
#pragma once

#include "data/entities/Resources.h"

namespace game {

// Derives from Resources so that both sets of names can be reached through one type:
// RuxaResources::goldResourceName works as well as RuxaResources::rumResourceName. A constant
// added here under an inherited name would hide the inherited one.
struct RuxaResources : Resources {
    // The text is what counts at run time, and it can differ from the constant's name:
    // boostCannonHorizontal is "boostCannonHor" and openedChestsResourceName is "chest". Models
    // are looked up by these texts, so changing one cuts it off from the data that uses it,
    // without any error from the compiler. They are plain pointers: compare them as std::string or
    // std::string_view, since == between two of them compares addresses.
    static constexpr const char *rumResourceName = "rum", *movesResourceName = "moves",
                                *boostHammerResourceName = "boostHammer",
                                *boostScrewResourceName = "boostScrew",
                                *boostBailerResourceName = "boostBailer",
                                *boostCannonHorizontal = "boostCannonHor",
                                *boostSwapElements = "boostSwapElements", *boostCross = "boostCross",
                                *boostWave = "boostWave", *boostRndColorBomb = "boostRndColorBomb",
                                *boostColorBomb = "boostColorBomb", *boostGun = "boostGun",
                                *additionalMovesForAdsResourceName = "additionalMovesForAds",
                                *additionalBombsForAdsResourceName = "additionalBombsForAds",
                                *additionalMovesResourceName = "additionalMoves",
                                *additionalBombsResourceName = "additionalBombs",
                                *additionalSecondsResourceName = "additionalSeconds",
                                *compassResourceName = "compass", *hornResourceName = "horn",
                                *accessToBonusLevelResourceName = "accessToBonusLevel",
                                *freeWheelSpinResourceName = "wheelSpin", *openedChestsResourceName = "chest",
                                *amuletMovesResourceName = "amuletMoves",
                                *amuletBombResourceName = "amuletBomb", *bonusGoldResourceName = "bonusGold",
                                *bonusLifeResourceName = "bonusLife", *bonusHornResourceName = "bonusHorn",
                                *bonusAmuletMovesResourceName = "bonusAmuletMoves",
                                *bonusAmuletBombResourceName = "bonusAmuletBomb",
                                *bonusBoostHammerResourceName = "bonusBoostHammer",
                                *bonusBoostCrossResourceName = "bonusBoostCross",
                                *bonusBoostSwapElementsResourceName = "bonusBoostSwapElements";
};

}
