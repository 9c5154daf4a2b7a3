// Tells when the play goes on to the next sector: when no required goal needs the present one any more. What generators
// bring holds no sector, and what has to be carried into the next one only has to come near it.
#pragma once

#include "level/board/AbstractInGameCycleController.h"
#include "level/generation/BlockGeneratorCellStrategy.h"
#include "level/goals/WinCondition.h"

namespace game {

class SectorProgressGridStrategy {
public:
    // `producableTargets`: views of blocks that other blocks throw out. They hold a sector only as long as the next one has
    // nothing that does so.
    SectorProgressGridStrategy(const AbstractInGameCycleController& session,
                               const BlockGeneratorCellStrategy& generation,
                               std::vector<std::string> producableTargets);

    bool isSectorDone() const; // while there is a next one

private:
    const GridSector& nextSector() const;
    bool needsSector(const WinCondition& goal) const;
    bool isBlockLeft(const WinCondition& goal) const;
    bool isNearNextSector(const CellPosition& position) const;

    const InGameGrid& grid_;
    const BlockGeneratorCellStrategy& generation_;
    std::vector<std::string> producableTargets_;
    AbstractInGameCycleController::List<WinCondition> goals_; // that have to be reached
};

}
