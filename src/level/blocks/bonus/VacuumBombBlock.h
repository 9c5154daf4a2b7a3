// Draws the plain blocks around it into itself, then everything there is hit at once.
#pragma once

#include "level/blocks/bonus/MagicCandyBlock.h"

namespace game {

class VacuumBombBlock : public MagicCandyBlock {
public:
    int radius_ = 2;            // half the side of the square
    double vacuumSeconds = 1.1; // that this takes

    int radius() const override { return radius_; }
    double burningTime() const override { return vacuumSeconds; }
    std::vector<CellPositions> getAffectedCellPositions(const CellPosition& centre) const override;

    static void describe(Describe<VacuumBombBlock>&);
};

}
