// Some gold, by chance, in place of what the catalogue says. Once it was asked for it stays the same.
#pragma once

#include "data/products/ProductModificationsBehaviour.h"

namespace game {

class RandomCoinValueModificationsBehaviour : public ProductModificationsBehaviour {
public:
    static constexpr int minValue = 50, maxValue = 120; // the second one is never reached

    UDModifications modifications() const override;
    static void describe(Describe<RandomCoinValueModificationsBehaviour>&);

private:
    mutable int count_ = 0;
};

}
