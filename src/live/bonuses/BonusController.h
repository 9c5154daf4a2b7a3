// A kind of bonus: makes its model, and knows its icon.
#pragma once

#include "data/parameters/GameParametersCollection.h"
#include "live/bonuses/BonusButton.h"
#include "live/bonuses/BonusModel.h"

namespace game {

class BonusController : public Scriptlet {
public:
    Ref<BonusButton> bonusButton; // copied into each lobby

    virtual std::string typeName() const = 0; // in the parameters
    // Null when there is nothing to give.
    virtual std::shared_ptr<BonusModel> getModel(const GameParametersCollection& parameters) const = 0;

    static void describe(Describe<BonusController>&);
};

}
