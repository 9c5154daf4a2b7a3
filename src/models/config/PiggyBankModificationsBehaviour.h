// Sells the gold that is in the safe, besides what the product holds itself. As long as it can't be opened there is nothing to sell.
#pragma once

#include "data/products/ProductModificationsBehaviour.h"

namespace game {

class PiggyBankModificationsBehaviour : public ProductModificationsBehaviour {
public:
    bool applicableModificationsAvailable() const override;
    UDModifications applicableModifications() const override;
    static void describe(Describe<PiggyBankModificationsBehaviour>&);
};

}
