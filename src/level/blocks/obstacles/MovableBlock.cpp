/*
 * Moves a block from the top of one stack to another when its move counter runs out. onMove
 * decides whether it may go, applyMoving picks the place with the help of canSitOn, and moveTo
 * makes the change and reports it. A subclass can replace applyMoving and keep the rest.
 */
#include "level/blocks/obstacles/MovableBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/Pick.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(MovableBlock) { d.base<Block>().tag(elementType, "movableBlock"); }

void MovableBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    moveAction.clear();
    moves_ = {static_cast<const MovableBlockModel&>(*blockModel).period, 0};
    if (auto session = S::di<AbstractInGameCycleController>())
        session->moveFinished.add({this, &MovableBlock::onMove});
}

void MovableBlock::onMove() {
    bool isOnTop = cellPosition && cellPosition->block() == LifeRef<Block>(this);
    // next comes last in the condition, so a move isn't counted while the block is covered, locked
    // in or outside the active sector.
    if (isOnTop && cellPosition->isInActiveSector() && !cellPosition->isLock() && moves_.next())
        applyMoving();
}

void MovableBlock::applyMoving() {
    auto places = InGameGrid::live()->currentSector().unlockedCellPositionList();
    std::erase_if(places, [this](auto& place) { return place == cellPosition || !canSitOn(place); });
    if (!places.empty()) moveTo(*pick(places));
}

bool MovableBlock::canSitOn(const Ref<CellPosition>& position) const {
    // The null test comes first, so callers can pass on a lookup that found no position.
    return position && !position->isLock() && position->block() && !position->block()->isCollapsing() &&
           supportedMovableBlocks.has(*position);
}

// What it sat on stays behind.
void MovableBlock::moveTo(CellPosition& target) {
    // Kept for the event below, since the insertion gives this block another position.
    auto source = cellPosition;
    // Taking the decorated block off hands it back, and it becomes the top of the old position.
    // This has to precede the insertion, or the block would bring its old load along.
    source->setBlock(setDecoratedBlock(nullptr));
    // With isReplaced the target's stack is cleared first; otherwise the block goes on top of what
    // is there.
    if (static_cast<const MovableBlockModel&>(*blockModel).isReplaced)
        GridOperationsHelper::cleanUpBlockStack(target);
    GridOperationsHelper::insertBlock(target, this);
    moveAction.raise(source, &target);
}

}
