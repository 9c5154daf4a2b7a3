// The parcel of the day from a row that was drawn for this player.
#pragma once

#include "live/bonuses/BonusController.h"

namespace game {

class RandomDailyBonusController : public BonusController {
public:
    std::string typeName() const override { return "RandomDailyBonus"; }
    std::shared_ptr<BonusModel> getModel(const GameParametersCollection& parameters) const override;
    static void describe(Describe<RandomDailyBonusController>&);
};

}
