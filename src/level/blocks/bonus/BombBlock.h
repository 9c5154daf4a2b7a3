// Blasts a round piece of the board, ring by ring.
#pragma once

#include "level/blocks/bonus/MagicCandyBlock.h"

namespace game {

class BombBlock : public MagicCandyBlock {
public:
    int radius() const override { return blockModel->blastRadius; }
    std::vector<CellPositions> getAffectedCellPositions(const CellPosition& centre) const override;

    static void describe(Describe<BombBlock>&);
};

// Throws up what stands above its crater, which then rains into it.
class RepulsionBombBlock : public BombBlock {
public:
    void applyDelayedDamageEffects() override;

    static void describe(Describe<RepulsionBombBlock>&);

private:
    CellPositions getCellsAbove() const;
};

// Hits its four neighbours and sends a rocket to what the goals need.
class FireworkBlock : public BombBlock {
public:
    std::vector<CellPositions> getAffectedCellPositions(const CellPosition& centre) const override;
    void applyDelayedDamageEffects() override;

    static void describe(Describe<FireworkBlock>&);
};

}
