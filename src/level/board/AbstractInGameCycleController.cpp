/*
 * Fetches the level's model banks from its grid, so the getters need a grid, and lets a routine
 * wait for a quiet board.
 */
#include "level/board/AbstractInGameCycleController.h"

#include "engine/base/Awaited.h"
#include "engine/base/Describe.h"
#include "level/board/InGameGrid.h"

namespace game {

DESCRIBE_ENUM(InGameState, notInited, inited, loaded, started, resumed, paused, finished);
DESCRIBE_ENUM(GameResult, unknown, preWin, win, preLoss, loss);
DESCRIBE(AbstractInGameCycleController) { d.base<Scriptlet>(); }

const BlockModelBank& AbstractInGameCycleController::blockModelBank() const { return grid()->blockBank(); }
const ModelBank<CellModel>& AbstractInGameCycleController::cellModelBank() const {
    return grid()->cellBank();
}
const ModelBank<GenerationRulesModel>& AbstractInGameCycleController::blockGenerationRuleModelBank() const {
    return grid()->generationRuleBank();
}

// The queued action and the routine share one Awaited: calling it wakes the routine. The activity
// of 0 seconds covers the gap until the routine really runs, so that the next waiting action
// doesn't take the board for quiet.
Steplet AbstractInGameCycleController::turn() {
    Awaited<> rest;
    waitForNothingToHappen({this, [this, rest] {
                                rest();
                                confirmActivityFor(0); // the routine goes on later in this frame
                            }});
    co_yield rest;
}

}
