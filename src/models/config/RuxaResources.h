// The resources of this game, beside the standard ones: their names, and from which level on a boost may be used.
#pragma once

#include "data/gem/Resources.h"

namespace game {

struct RuxaResources : Resources {
    static constexpr const char *RumResourceName = "rum", *MovesResourceName = "moves",
                                *BoostHammerResourceName = "boostHammer",
                                *BoostScrewResourceName = "boostScrew",
                                *BoostBailerResourceName = "boostBailer",
                                *BoostCannonHorizontal = "boostCannonHor",
                                *BoostSwapElements = "boostSwapElements", *BoostCross = "boostCross",
                                *BoostWave = "boostWave", *BoostRndColorBomb = "boostRndColorBomb",
                                *BoostColorBomb = "boostColorBomb", *BoostGun = "boostGun",
                                *AdditionalMovesForAdsResourceName = "additionalMovesForAds",
                                *AdditionalBombsForAdsResourceName = "additionalBombsForAds",
                                *AdditionalMovesResourceName = "additionalMoves",
                                *AdditionalBombsResourceName = "additionalBombs",
                                *AdditionalSecondsResourceName = "additionalSeconds",
                                *CompassResourceName = "compass", *HornResourceName = "horn",
                                *AccessToBonusLevelResourceName = "accessToBonusLevel",
                                *FreeWheelSpinResourceName = "wheelSpin", *OpenedChestsResourceName = "chest",
                                *AmuletMovesResourceName = "amuletMoves",
                                *AmuletBombResourceName = "amuletBomb", *BonusGoldResourceName = "bonusGold",
                                *BonusLifeResourceName = "bonusLife", *BonusHornResourceName = "bonusHorn",
                                *BonusAmuletMovesResourceName = "bonusAmuletMoves",
                                *BonusAmuletBombResourceName = "bonusAmuletBomb",
                                *BonusBoostHammerResourceName = "bonusBoostHammer",
                                *BonusBoostCrossResourceName = "bonusBoostCross",
                                *BonusBoostSwapElementsResourceName = "bonusBoostSwapElements";

    // Counted from 1; the largest int for what no level opens.
    static int GetUnlockingLvlNumber(std::string_view resource);
};

}
