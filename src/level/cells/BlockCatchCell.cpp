/*
 * Once a frame it checks its position, and when a block of the model's target kind has come to
 * rest there, it starts a coroutine. That closes the position, raises an event, waits and destroys
 * the block. The lock links the two: while it is held, onFrame starts no second catch.
 */
#include "level/cells/BlockCatchCell.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/CellPosition.h"

namespace game {

DESCRIBE(BlockCatchCell) { d.base<Cell>().tag(elementType, "block catch cell"); }

void BlockCatchCell::setCellModel(std::shared_ptr<const CellModel> model) {
    Cell::setCellModel(std::move(model));
    caught.clear();
}

void BlockCatchCell::hangIn(CellPosition& position) {
    static constexpr float angles[] = {0, -90, 180, 90}; // by gravity
    position.catchCell = this;
    node()->setLocalEuler({0, 0, angles[int(position.gravityDir)]});
}

void BlockCatchCell::onFrame() {
    auto block = cellPosition ? cellPosition->block() : nullptr;
    if (!block || block->blockModel->id != static_cast<const BlockCatchCellModel&>(*cellModel).targetBlock)
        return;
    bool isOnItsWay = block->isCollapsing() || block->isBeingInteractedWith() || block->isTweening();
    if (!isOnItsWay && !cellPosition->isLock()) startSteplet(catchBlock());
}

Steplet BlockCatchCell::catchBlock() {
    Lock stay = cellPosition->lock();
    if (auto session = S::di<AbstractInGameCycleController>()) session->confirmActivityFor(catching + 0.1);
    caught.raise(); // it swings in the net for a moment
    co_yield Seconds{catching};
    // The block is read again after the wait, since the one seen in onFrame may be gone.
    if (auto& block = cellPosition->block()) block->destroySelf();
}

}
