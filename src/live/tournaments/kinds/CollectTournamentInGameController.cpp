#include "live/tournaments/kinds/CollectTournamentInGameController.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/InGameGrid.h"

namespace game {

// Those that lie there already count, too.
void CollectTournamentInGameController::onLevelBegins() {
    Action<Ref<Block>> onCreate{this, &CollectTournamentInGameController::onCreateBlock};
    auto& created = S::di<BlockFactoryController>()->onCreateBlockEvent;
    created.remove(onCreate);
    created.add(onCreate);
    for (auto& position : session()->grid()->currentSector().allCellPositionList())
        for (auto block = position->block(); block; block = block->decoratedBlock()) onCreateBlock(block);
}

void CollectTournamentInGameController::onCreateBlock(const Ref<Block>& block) {
    if (block->blockModel->view != target_) return;
    Action<Ref<Block>, bool> onDestroy{this, &CollectTournamentInGameController::onBlockDestroy};
    block->destroyEventHandler.remove(onDestroy);
    block->destroyEventHandler.add(onDestroy);
}

void CollectTournamentInGameController::onBlockDestroy(const Ref<Block>& block, bool) {
    ++scores;
    scoreAdded.raise(block->cellPosition);
}

}
