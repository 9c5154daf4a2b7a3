// A sector falls into parts between which no block can change places, such as two boards with a gap between them. This finds
// those on which the whole level depends.
#pragma once

#include "level/board/AbstractInGameCycleController.h"
#include "level/goals/WinCondition.h"

namespace game {

class PartsInNeed {
public:
    // All positions of the parts of the played sector in which everything lies that is still to be done. Empty when a match
    // anywhere may help.
    static CellPositions find(const AbstractInGameCycleController& session);

private:
    static CellPositions placesLeft(const GridSector& sector, const WinCondition& goal);
    static bool mayBeAnywhere(const AbstractInGameCycleController& session, const WinCondition& goal);
};

}
