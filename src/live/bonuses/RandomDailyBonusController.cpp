/*
 * Supplies the model for this kind of bonus; what its constructor throws for unusable parameters
 * passes on to the caller.
 */
#include "live/bonuses/RandomDailyBonusController.h"

#include "live/bonuses/RandomDailyBonusModel.h"

namespace game {

DESCRIBE(RandomDailyBonusController) { d.base<BonusController>(); }

std::shared_ptr<BonusModel> RandomDailyBonusController::getModel(
    const GameParametersCollection& parameters) const {
    return std::make_shared<RandomDailyBonusModel>(parameters);
}

}
