// Lays bears at random into the areas that the level allows them: none covers another, and they lie crosswise only if
// there is no other way.
#pragma once

#include "models/ingame/InGameModel.h"

namespace game {

class BearCellAllocator {
public:
    struct Allocation {
        std::set<int> cellPositionsIndexes; // column + row * gridWidth
        bool isRotated = false;

        bool isAllowed(const std::set<int>& busy) const;
    };
    using AllowedAllocations = std::vector<Allocation>; // all that one bear has

    // One for each area, in their order; none when so many attempts found nothing.
    static std::optional<std::vector<Allocation>> getSomeAllocation(
        const std::vector<BearCellAreaModel>& areas, int gridWidth, int maxAttempts);

    static std::vector<AllowedAllocations> calcPossiblePositions(const std::vector<BearCellAreaModel>& areas,
                                                                 int gridWidth, bool isRotateActive);
};

}
