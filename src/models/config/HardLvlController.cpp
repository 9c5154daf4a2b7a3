#include "models/config/HardLvlController.h"

#include "core/registry/ComponentProvider.h"
#include "data/parameters/GameParameters.h"
#include "models/ingame/InGameModel.h"

namespace game {

static int multiplierOf(const LvlModel& level) { return level.InGame() ? level.InGame()->GoldMultiplier : 1; }

bool HardLvlController::IsHardOrSuperHardLevel(const LvlModel& level) { return multiplierOf(level) > 1; }

int HardLvlController::GetHardLvlMultiplier(const LvlModel& level) {
    int multiplier = multiplierOf(level);
    auto parameters = D::I<GameParameters>();
    if (!parameters || multiplier < 2) return multiplier;
    auto popup = parameters->Data()["goldWinPopup"];
    return multiplier > 2 ? popup.GetInt("superHardLvl", 4) : popup.GetInt("hardLvl", 2);
}

}
