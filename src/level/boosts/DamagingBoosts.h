// The kinds of boosts that hit many places, or one, in a single strike.
#pragma once

#include "level/board/KindSet.h"
#include "level/boosts/LocalDamagingBoost.h"

namespace game {

// The hammer: one place. A mat beside it grows there. As long as mats are wanted it spares plain blocks that are too far
// from one.
class BoostHammer : public LocalDamagingBoost {
public:
    CellPositions getTargetCellPositions(CellPosition& from) const override;
    static void describe(Describe<BoostHammer>&);

protected:
    bool laysMat(const CellPositions& targets) const override;

private:
    bool isWaste(const CellPosition& place) const;
};

// A place and those around it.
class BoostGun : public LocalDamagingBoost {
public:
    CellPositions getTargetCellPositions(CellPosition& from) const override;
    static void describe(Describe<BoostGun>&);
};

// A row and a column.
class BoostBurst : public LocalDamagingBoost {
public:
    CellPositions getTargetCellPositions(CellPosition& from) const override;
    static void describe(Describe<BoostBurst>&);
};

// All blocks that match the one below the finger, or are of its kind.
class MulticolorBoost : public LocalDamagingBoost {
public:
    CellPositions getTargetCellPositions(CellPosition& from) const override;
    static void describe(Describe<MulticolorBoost>&);
};

// The same, but only where nothing else than certain kinds stands.
class BoostColorRush : public LocalDamagingBoost {
public:
    KindSet requiredBlocks;

    CellPositions getTargetCellPositions(CellPosition& from) const override;
    static void describe(Describe<BoostColorRush>&);
};

// A square without its corners.
class BoostAreaDamager : public LocalDamagingBoost {
public:
    int radius = 2;

    CellPositions getTargetCellPositions(CellPosition& from) const override;
    static void describe(Describe<BoostAreaDamager>&);
};

}
