#include "models/config/RuxaResources.h"

namespace game {

int RuxaResources::GetUnlockingLvlNumber(std::string_view resource) {
    static const std::map<std::string_view, int> levels{
        {BoostRndColorBomb, 0},
        {BoostWave, 0},
        {AdditionalMovesResourceName, 0},
        {AdditionalBombsResourceName, 0},
        {AdditionalSecondsResourceName, 0},
        {BoostHammerResourceName, 8},
        {BoostCannonHorizontal, 10},
        {AmuletMovesResourceName, 13},
        {BoostSwapElements, 13},
        {BoostScrewResourceName, 14},
        {BoostBailerResourceName, 14},
        {HornResourceName, 17},
        {BoostColorBomb, 17},
        {BoostCross, 18},
        {AmuletBombResourceName, 22},
        {BoostGun, 26},
    };
    auto level = levels.find(resource);
    return level == levels.end() ? std::numeric_limits<int>::max() : level->second;
}

}
