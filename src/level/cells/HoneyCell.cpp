/*
 * After a move it looks up the view of a plain, resting block in its colour list and replaces that
 * block by one of the next colour. onMove chooses, and dip carries it out under a lock, so that
 * the position stays closed until the new block is set. A block whose colour is not in the list
 * stays as it is.
 */
#include "level/cells/HoneyCell.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/InGameGrid.h"
#include "level/generation/BlockSetter.h"

namespace game {

DESCRIBE(HoneyCell) {
    d.base<Cell>().tag(elementType, "honeycell");
    d.field("colours", &HoneyCell::colours);
}

void HoneyCell::setCellModel(std::shared_ptr<const CellModel> model) {
    Cell::setCellModel(std::move(model));
    if (!cellModel->makes.empty()) colours = cellModel->makes;
    if (auto session = S::di<AbstractInGameCycleController>())
        session->moveFinished.add({this, &HoneyCell::onMove});
}

void HoneyCell::onMove() {
    auto block = cellPosition ? cellPosition->block() : nullptr;
    if (!block || block->decoratedBlock() || block->isCollapsing() || cellPosition->isLock()) return;
    auto colour = std::ranges::find(colours, block->blockModel->view);
    if (colour == colours.end()) return;
    // After the last colour comes the first: with the default list yellowBlock gives purpleBlock,
    // and purpleBlock yellowBlock again.
    startSteplet(dip(colour + 1 == colours.end() ? colours.front() : *(colour + 1)));
}

// Nothing else happens here meanwhile.
Steplet HoneyCell::dip(std::string colour) {
    Lock stay = cellPosition->lock();
    S::di<AbstractInGameCycleController>()->confirmActivityFor(dipping);
    specialAction1EventHandler.raise(this);
    co_yield Seconds{dipping};
    auto model = InGameGrid::live()->blockBank().getModelByView(colour);
    auto block = S::di<BlockFactoryController>()->createBlock(model);
    BlockSetter{.removeOldBlocks = true, .silentDestroy = true}.setBlocks({block}, *cellPosition);
}

}
