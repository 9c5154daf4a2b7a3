// The parcel of the day whose contents the parameters give day by day.
#pragma once

#include "live/bonuses/BonusController.h"

namespace game {

class DailyBonusController : public BonusController {
public:
    std::string typeName() const override { return "DailyBonus"; }
    std::shared_ptr<BonusModel> getModel(const GameParametersCollection& parameters) const override;
    static void describe(Describe<DailyBonusController>&);
};

}
