/*
 * Builds a new model at each call, lets its user data take over an older game's note, and gives
 * null when no reward group was fit to keep.
 */
#include "live/bonuses/DailyBonusController.h"

#include "live/bonuses/DailyBonusModel.h"

namespace game {

DESCRIBE(DailyBonusController) { d.base<BonusController>(); }

std::shared_ptr<BonusModel> DailyBonusController::getModel(const GameParametersCollection& parameters) const {
    auto model = std::make_shared<DailyBonusModel>(parameters);
    model->userData().followOlderGame();
    return model->isUsable() ? model : nullptr;
}

}
