/*
 * One step after it is enabled, it looks for the block on its parent node and subscribes to two of
 * its events. A newly set decorated block has its scale saved and is then hidden by scaling; the
 * end of the covering block gives the saved scale back. The subclass changes only the hiding.
 */
#include "presentation/spare/DecoratedBlockHideBehaviour.h"

namespace game {

DESCRIBE(DecoratedBlockHideBehaviour) { d.base<Scriptlet>(); }
DESCRIBE(DecoratedBlockHideScaleBehaviour) { d.base<DecoratedBlockHideBehaviour>(); }

void DecoratedBlockHideBehaviour::onEnable() { startSteplet(setUpBlocks()); }

// A picture comes from its pool first and hangs below its block afterwards.
Steplet DecoratedBlockHideBehaviour::setUpBlocks() {
    co_yield nullptr;
    targetBlock_ = node()->parent()->get<Block>();
    if (!targetBlock_) co_return;
    targetBlock_->onSetDecoratedBlockEventHandler.add(
        {this, &DecoratedBlockHideBehaviour::onSetDecoratedBlock});
    targetBlock_->destroyEventHandler.add({this, &DecoratedBlockHideBehaviour::showDecoratedBlock});
    // A decorated block set before the subscription raised no event here, so the handler is run
    // once by hand.
    onSetDecoratedBlock();
}

void DecoratedBlockHideBehaviour::onSetDecoratedBlock() {
    if (!targetBlock_->decoratedBlock()) return;
    // Read before hideDecoratedBlock() overwrites it, or the hidden scale would be the one
    // restored later.
    previousVisibilityState_ = targetBlock_->decoratedBlock()->node()->localScale();
    hideDecoratedBlock();
}

void DecoratedBlockHideBehaviour::hideDecoratedBlock() {
    targetBlock_->decoratedBlock()->node()->setLocalScale({});
}

void DecoratedBlockHideBehaviour::showDecoratedBlock() {
    if (auto& inner = targetBlock_->decoratedBlock()) inner->node()->setLocalScale(previousVisibilityState_);
}

void DecoratedBlockHideScaleBehaviour::hideDecoratedBlock() {
    // A saved scale of 1.2 becomes 1 while covered.
    constexpr float share = 1 / 1.2f;
    targetBlock_->decoratedBlock()->node()->setLocalScale(previousVisibilityState_ * share);
}

}
