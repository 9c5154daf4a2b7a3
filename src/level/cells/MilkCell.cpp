/*
 * Two callbacks share a counter and a flag. An arriving block raises the counter, and the end of a
 * move clears the flag and lets an awake cell damage what lies on it. An even count means awake,
 * so the first arrival puts it to sleep.
 */
#include "level/cells/MilkCell.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/CellPosition.h"

namespace game {

DESCRIBE(MilkCell) { d.base<Cell>().tag(elementType, "milk cell"); }

void MilkCell::setCellModel(std::shared_ptr<const CellModel> model) {
    Cell::setCellModel(std::move(model));
    counter_ = 0;
    hasCounted_ = false;
    if (auto session = S::di<AbstractInGameCycleController>())
        session->moveFinished.add({this, &MilkCell::onMove});
}

void MilkCell::onBlockChanged(const LifeRef<Block>& previous) {
    auto& block = cellPosition->block();
    // The flag is tested last, so that an emptied position does not use up the count of this move.
    if (!block || block == previous || std::exchange(hasCounted_, true)) return;
    ++counter_;
    specialAction1EventHandler.raise(this);
}

void MilkCell::onMove() {
    hasCounted_ = false;
    auto block = cellPosition ? cellPosition->block() : nullptr;
    if (isAwake() && block && !block->decoratedBlock() && !block->isCollapsing() && !cellPosition->isLock() &&
        block->blockModel->isBasicColored())
        block->damage(DamageType::Elements);
}

}
