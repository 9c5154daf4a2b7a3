/*
 * Regains a life at the start of a step if a move was made and no hit came since the last such
 * check, up to the model's life count.
 */
#include "level/blocks/obstacles/TurtleBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"

namespace game {

DESCRIBE(TurtleBlock) { d.base<Block>().tag(elementType, "turtleBlock"); }

void TurtleBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    isDamaged_ = hasMoved_ = false;
    auto session = S::di<AbstractInGameCycleController>();
    if (!session) return;
    session->moveFinished.add({this, [this] { hasMoved_ = true; }});
    session->startStep.add({this, &TurtleBlock::heal});
}

void TurtleBlock::onDamage(bool) {
    isDamaged_ = true;
    Block::onDamage(false);
}

void TurtleBlock::heal() {
    // Both flags are cleared before the test, whatever its outcome, so an old hit or move can't
    // count in a later step.
    bool wasMove = std::exchange(hasMoved_, false), wasHit = std::exchange(isDamaged_, false);
    if (!wasMove || wasHit || lifeCount >= blockModel->lifeCount) return;
    ++lifeCount;
    onBlockDataChanged();
}

}
