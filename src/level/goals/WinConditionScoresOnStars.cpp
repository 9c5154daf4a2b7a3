/*
 * Turns the deaths of blocks and cells into points, whatever their view. Points count at once,
 * without waiting for a flight: two plain blocks and a bonus bring 100 + 100 + 300 = 500.
 */
#include "level/goals/WinConditionScoresOnStars.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/CellFactoryController.h"

namespace game {

DESCRIBE(WinConditionScoresOnStars) {
    d.base<WinCondition>().creates<WinCondition>().tag(elementType, "winConditionScoresOnStars");
}

void WinConditionScoresOnStars::readModel() {
    // The fixed view keeps the list of targets from being empty, which would make create() drop
    // the goal.
    aimAt(static_cast<const ScoreWinConditionModel&>(*winConditionModel).targetScore, {view});
}

void WinConditionScoresOnStars::start() {
    S::di<BlockFactoryController>()->onCreateBlockEvent.add(
        {this, [this](const Ref<Block>& block) {
             block->destroyEventHandler.add({this, &WinConditionScoresOnStars::onBlockDestroyed});
         }});
    S::di<CellFactoryController>()->onCellCreateEvent.add(
        {this, [this](const Ref<Cell>& cell) {
             cell->destroyEventHandler.add({this, [this] { count(forCell); }});
         }});
}

void WinConditionScoresOnStars::onBlockDestroyed(const Ref<Block>& block, bool isSilent) {
    // Silent deaths bring nothing.
    if (!isSilent) count(block->blockModel->isSecondLevelItem() ? forBonus : forBlock);
}

}
