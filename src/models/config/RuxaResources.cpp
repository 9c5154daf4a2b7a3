/*
 * Tells from which level on a resource is available, from a fixed table.
 */
#include "models/config/RuxaResources.h"

namespace game {

int RuxaResources::getUnlockingLvlNumber(std::string_view resource) {
    // The keys are views of string constants, which live as long as the program, so the static map
    // may hold them. "horn" gives 17; a name not listed, such as "compass", gives the largest int
    // and so stays locked.
    static const std::map<std::string_view, int> levels{
        {boostRndColorBomb, 0},
        {boostWave, 0},
        {additionalMovesResourceName, 0},
        {additionalBombsResourceName, 0},
        {additionalSecondsResourceName, 0},
        {boostHammerResourceName, 8},
        {boostCannonHorizontal, 10},
        {amuletMovesResourceName, 13},
        {boostSwapElements, 13},
        {boostScrewResourceName, 14},
        {boostBailerResourceName, 14},
        {hornResourceName, 17},
        {boostColorBomb, 17},
        {boostCross, 18},
        {amuletBombResourceName, 22},
        {boostGun, 26},
    };
    auto level = levels.find(resource);
    return level == levels.end() ? std::numeric_limits<int>::max() : level->second;
}

}
