/*
 * Animates a block's node towards the middle of its slot, and marks the block as shuffling while
 * it is part of a swap. The two tweens are kept so that isCompleted can tell when both have ended;
 * a lean isn't tracked there.
 */
#include "level/board/BlockMover.h"

#include "engine/base/Curve.h"
#include "level/params/ShuffleTweenController.h"

namespace game {

namespace {

void endShuffle(Block& block) {
    block.node()->setLocalScale({1, 1, 1});
    if (block.view) block.view->setOnTop(false);
    block.onShuffleEnded();
}

}

void BlockMover::moveIn(const LifeRef<Block>& block, double seconds, Pass pass) {
    auto node = block->node();
    Tween::cancelAll(node);
    // A new move may interrupt a swap. Closing it here keeps its scale, its place on top and the
    // tweening flag from sticking.
    if (block->isTweening()) endShuffle(*block);
    if (seconds <= 0) return node->setLocalPosition({});
    auto params = ShuffleTweenController::instance();
    move_ = Tween::moveLocal(node, {}, seconds).ease(params->animationCurve);
    // Otherwise isCompleted could still wait for the pulse of an earlier swap.
    pulse_ = {};
    if (pass == Pass::Alone) return;
    block->onShuffleStarted();
    move_.onComplete([block] { endShuffle(*block); });
    if (params->animationType != ShuffleTweenController::CellAnimationType::movaAndScale) return;
    // With a scaleVector of 0.2 on each axis the upper block grows to 1.2 and the lower one
    // shrinks to 0.8.
    Vec3 scale =
        pass == Pass::Over ? Vec3{1, 1, 1} + params->scaleVector : Vec3{1, 1, 1} - params->scaleVector;
    // Half the time out and half back, so the pulse ends together with the move.
    pulse_ = Tween::scale(node, scale, seconds / 2).pingPong(1);
    if (pass == Pass::Over && block->view) block->view->setOnTop(true);
}

void BlockMover::lean(const LifeRef<Block>& block, GravityDir gravity) {
    constexpr float way = -0.15f, seconds = 0.5f;
    // The curve ends at 0, so the block is farthest out after 0.25 seconds and finishes where it
    // began. A direction of (0, 1) leads it towards (0, -0.15).
    static const Curve thereAndBack{{0, 0}, {0.5f, 1}, {1, 0}};
    IntVector2 up = gravityToSearchDir[int(gravity)];
    // The flag is only released here; setting it is up to the caller.
    Tween::moveLocal(block->node(), {float(up.x) * way, float(up.y) * way, 0}, seconds)
        .ease(thereAndBack)
        .onComplete([block] { block->isKindaCollapsing = false; });
}

}
