// The resources of this game, beside the standard ones: their names, and from which level on a boost may be used.
#pragma once

#include "data/entities/Resources.h"

namespace game {

struct RuxaResources : Resources {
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

    // Counted from 1; the largest int for what no level opens.
    static int getUnlockingLvlNumber(std::string_view resource);
};

}
