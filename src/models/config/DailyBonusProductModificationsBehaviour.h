// The gold of a daily bonus takes part in an event that multiplies gold.
#pragma once

#include "data/products/ProductModificationsBehaviour.h"

namespace game {

class DailyBonusProductModificationsBehaviour : public ProductModificationsBehaviour {
public:
    UDModifications applicableModifications() const override;
};

}
