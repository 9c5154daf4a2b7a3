/*
 * Rates a level by the gold multiplier of its board and turns that number into the reward
 * multiplier, which the game parameters may override.
 */
#include "models/config/HardLvlController.h"

#include "core/registry/ComponentProvider.h"
#include "data/parameters/GameParameters.h"
#include "models/ingame/InGameModel.h"

namespace game {

static int multiplierOf(const LvlModel& level) { return level.inGame() ? level.inGame()->goldMultiplier : 1; }

bool HardLvlController::isHardOrSuperHardLevel(const LvlModel& level) { return multiplierOf(level) > 1; }

int HardLvlController::getHardLvlMultiplier(const LvlModel& level) {
    int multiplier = multiplierOf(level);
    auto parameters = D::i<GameParameters>();
    // Without parameters the board's number stands, so 3 stays 3. With them 3 becomes
    // "superHardLvl", or 4 if that key is absent.
    if (!parameters || multiplier < 2) return multiplier;
    auto popup = parameters->data()["goldWinPopup"];
    return multiplier > 2 ? popup.getInt("superHardLvl", 4) : popup.getInt("hardLvl", 2);
}

}
