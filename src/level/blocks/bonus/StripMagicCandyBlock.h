// Clears the row or the column in which it stands, from itself outwards; a wide one also those beside it.
#pragma once

#include "level/blocks/bonus/MagicCandyBlock.h"

namespace game {

class StripMagicCandyBlock : public MagicCandyBlock {
public:
    int radius() const override { return 0; }
    std::vector<CellPositions> getAffectedCellPositions(const CellPosition& centre) const override;
    void applyDelayedDamageEffects() override;

    static void describe(Describe<StripMagicCandyBlock>&);
};

// Clears both.
class CrossBlock : public MagicCandyBlock {
public:
    int radius() const override { return 0; }
    std::vector<CellPositions> getAffectedCellPositions(const CellPosition& centre) const override;
    void applyDelayedDamageEffects() override;

    static void describe(Describe<CrossBlock>&);
};

}
