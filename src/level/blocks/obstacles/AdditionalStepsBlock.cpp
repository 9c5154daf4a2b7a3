/*
 * Adds the model's stepsDelta to the session's moves when the block is destroyed, unless that
 * happens silently.
 */
#include "level/blocks/obstacles/AdditionalStepsBlock.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/goals/InGameResource.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(AdditionalStepsBlock) { d.base<Block>(); }

void AdditionalStepsBlock::onDestroy(bool isSilent) {
    Block::onDestroy(isSilent);
    if (isSilent) return;
    auto session = S::di<AbstractInGameCycleController>();
    // A level without a resource for moves gives null here; the block is still destroyed, and only
    // a warning is logged.
    if (auto* moves = InGameResource::movesOf(session->currentInGameResources()))
        moves->modifyAmount(static_cast<const AdditionalStepsBlockModel&>(*blockModel).stepsDelta);
    else
        DebugConsole::log("can not find InGameResourceStep!", LogType::Warning);
}

}
