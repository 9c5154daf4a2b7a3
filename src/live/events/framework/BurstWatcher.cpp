/*
 * Hooks itself to the wanted blocks of a level and passes their destruction on as one event.
 * watchBoard() first waits for the board, then listens for new blocks and goes through those
 * already there; both ways end in onBlockCreated().
 */
#include "live/events/framework/BurstWatcher.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/InGameGrid.h"

namespace game {

DESCRIBE(BurstWatcher) { d.base<Scriptlet>(); }

Steplet BurstWatcher::watchBoard() {
    // Looks again after each yield until both the controller and its grid exist.
    while (!S::di<AbstractInGameCycleController>() || !S::di<AbstractInGameCycleController>()->grid())
        co_yield nullptr;
    S::di<BlockFactoryController>()->onCreateBlockEvent.add({this, &BurstWatcher::onBlockCreated});
    // A block can hold another one inside, so the chain of decorated blocks is followed down to
    // its end.
    for (auto& position :
         S::di<AbstractInGameCycleController>()->grid()->currentSector().allCellPositionList())
        for (auto block = position->block(); block; block = block->decoratedBlock()) onBlockCreated(block);
}

void BurstWatcher::onBlockCreated(const Ref<Block>& block) {
    // The filter must be set before the board is there, since calling an empty std::function
    // throws.
    if (!wants(block->blockModel->view)) return;
    Action<Ref<Block>, bool> onDestroyed{this, &BurstWatcher::onBlockDestroyed};
    block->destroyEventHandler.remove(onDestroyed); // once, also for one that was made again
    block->destroyEventHandler.add(onDestroyed);
}

}
