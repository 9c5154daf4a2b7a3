/*
 * Lets leftover moves complete lines before the win instead of becoming bonuses. Once the base
 * class has nothing more to start, up to linesAtOnce moves go to the AutoCompleting component,
 * whose event takes one off the resources through spendMove.
 */
#include "level/session/KDInGameCycleController.h"

namespace game {

DESCRIBE(KDInGameCycleController) { d.base<FMInGameCycleController>(); }

bool KDInGameCycleController::startPreWin() {
    preWin()->movesBecomeBonuses = false;
    if (FMInGameCycleController::startPreWin()) return true; // bonuses go off first
    // Later calls reuse the component, so spendMove is subscribed to it just once.
    if (!autoCompleting_) {
        autoCompleting_ = node()->add<AutoCompleting>();
        autoCompleting_->setAdditionalBlockEventHandler.add({this, &KDInGameCycleController::spendMove});
    }
    int moves = preWin()->movesLeft();
    return moves > 0 && autoCompleting_->setAdditionalBlocks(this, std::min(moves, linesAtOnce));
}

void KDInGameCycleController::spendMove() {
    for (auto& resource : currentInGameResources()) resource->modifyAmount(-1);
}

}
