// Rewards one kind of use that a swap may be of.
#pragma once

#include "level/matching/SwapSearch.h"

namespace game {

class IShuffleEstimateFunction {
public:
    virtual ~IShuffleEstimateFunction() = default;

    virtual const char* debugName() const = 0;
    virtual float estimate(const ShuffleDescription& shuffle,
                           const CellPositions& damagedCellPositions) const = 0;
};

}
