#include "level/session/KDInGameCycleController.h"

namespace game {

DESCRIBE(KDInGameCycleController) { d.base<FMInGameCycleController>(); }

bool KDInGameCycleController::StartPreWin() {
    PreWin()->movesBecomeBonuses = false;
    if (FMInGameCycleController::StartPreWin()) return true; // bonuses go off first
    if (!_autoCompleting) {
        _autoCompleting = node()->add<AutoCompleting>();
        _autoCompleting->setAdditionalBlockEventHandler.add({this, &KDInGameCycleController::spendMove});
    }
    int moves = PreWin()->MovesLeft();
    return moves > 0 && _autoCompleting->setAdditionalBlocks(this, std::min(moves, LinesAtOnce));
}

void KDInGameCycleController::spendMove() {
    for (auto& resource : CurrentInGameResources()) resource->ModifyAmount(-1);
}

}
