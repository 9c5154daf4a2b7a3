/*
 * Spends the moves left after a win on line bonuses, one batch per startPreWin(). The count goes
 * down in spendMove(), on the event of AutoCompleting, so startPreWin() reads afresh what is left.
 */
#include "level/spare/KDInGameCycleController.h"

namespace game {

DESCRIBE(KDInGameCycleController) { d.base<FMInGameCycleController>(); }

void KDInGameCycleController::onCreate() {
    FMInGameCycleController::onCreate();
    autoCompleting_ = node()->add<AutoCompleting>();
    autoCompleting_->setAdditionalBlockEventHandler.add({this, &KDInGameCycleController::spendMove});
}

bool KDInGameCycleController::startPreWin() {
    preWin()->movesBecomeBonuses = false;
    if (FMInGameCycleController::startPreWin()) return true; // bonuses go off first
    int moves = winStepCount();
    if (moves <= 0) return false;
    // If the event comes once for each block, 14 moves are asked for as 6, 6 and 2.
    if (autoCompleting_->setAdditionalBlocks(this, std::min(moves, linesAtOnce))) {
        failurePrevWinStep_ = false;
        return true;
    }
    confirmActivityFor(0.1); // once more when the board has come to rest
    // The first failure in a row returns true, the second false; a batch that succeeds clears the
    // flag in between.
    return !std::exchange(failurePrevWinStep_, true);
}

void KDInGameCycleController::spendMove() { setWinStepCount(winStepCount() - 1); }

}
