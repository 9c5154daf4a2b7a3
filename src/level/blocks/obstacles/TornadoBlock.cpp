/*
 * Lays a new block on the cell it has just left and keeps a list of these blocks, each with its
 * own count of moves left.
 */
#include "level/blocks/obstacles/TornadoBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/BlockFactoryController.h"

namespace game {

DESCRIBE(TornadoBlock) {
    d.base<MovableBlock>().tag(elementType, "tornadoBlock");
    d.field("generatedView", &TornadoBlock::generatedView);
    d.field("DestroyPeriod", &TornadoBlock::destroyPeriod);
}

void TornadoBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    MovableBlock::setBlockModel(std::move(model));
    puddles_.clear();
}

void TornadoBlock::applyMoving() {
    auto from = cellPosition;
    MovableBlock::applyMoving();
    if (cellPosition != from) {
        auto model = InGameGrid::live()->blockBank().getModelByView(generatedView);
        auto puddle = S::di<BlockFactoryController>()->createBlock(model);
        GridOperationsHelper::insertBlock(*from, puddle);
        puddles_.push_back({puddle, destroyPeriod});
    }
    // A new puddle is counted in the call that lays it: with destroyPeriod 2 it goes from 2 to 1,
    // then to 0, and the third call destroys it. The count also runs when the block stayed put.
    for (auto& [puddle, moves] : puddles_)
        if (moves-- < 1 && puddle) puddle->destroySelf(true);
    std::erase_if(puddles_, [](auto& one) { return !one.block; });
}

}
