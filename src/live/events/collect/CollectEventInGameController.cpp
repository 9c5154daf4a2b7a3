#include "live/events/collect/CollectEventInGameController.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/InGameGrid.h"

namespace game {

DESCRIBE(CollectEventInGameController) { d.base<Scriptlet>(); }

void CollectEventInGameController::onActivateEvent() {
    eventController()->temporaryCollectedData.clear();
    listen<LevelWon>({this, &CollectEventInGameController::onWon});
    listen<LevelLost>({this, &CollectEventInGameController::onLost});
    startSteplet(watchBoard());
}

// Some blocks are there already.
Steplet CollectEventInGameController::watchBoard() {
    while (!S::di<AbstractInGameCycleController>() || !S::di<AbstractInGameCycleController>()->grid())
        co_yield nullptr;
    S::di<BlockFactoryController>()->onCreateBlockEvent.add(
        {this, &CollectEventInGameController::onBlockCreated});
    for (auto& position :
         S::di<AbstractInGameCycleController>()->grid()->currentSector().allCellPositionList())
        for (auto block = position->block(); block; block = block->decoratedBlock()) onBlockCreated(block);
}

void CollectEventInGameController::onBlockCreated(const Ref<Block>& block) {
    if (std::ranges::find(eventController()->collectedData(), block->blockModel->view,
                          &CollectedElementInfo::view) == eventController()->collectedData().end())
        return;
    Action<Ref<Block>, bool> onDestroyed{this, &CollectEventInGameController::onBlockDestroyed};
    block->destroyEventHandler.remove(onDestroyed); // once, also for one that was made again
    block->destroyEventHandler.add(onDestroyed);
}

void CollectEventInGameController::onBlockDestroyed(const Ref<Block>& block, bool) {
    if (eventController()->isFinished()) return;
    ++eventController()->temporaryCollectedData[block->blockModel->view];
    collected.raise(block);
}

void CollectEventInGameController::winLevel(const LevelWon& event) {
    if (event.isMainSeason) eventController()->collectLevel();
}

}
