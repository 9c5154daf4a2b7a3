// Grants no more of a resource than fits: up to what it regenerates to, and never below its minimum.
#pragma once

#include "data/products/ProductModificationsBehaviour.h"

namespace game {

class DynamicProductModificationsBehaviour : public ProductModificationsBehaviour {
public:
    UDModifications applicableModifications() const override;
};

}
