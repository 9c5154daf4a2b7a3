/*
 * Keeps the state of one block and of its links to the blocks that it covers and that cover it.
 * setBlockModel starts a life, damage uses it up, and destroySelf takes the block out of its stack
 * and gives it back to the pool. Questions about colour, movement or shuffling combine the answers
 * of the whole stack, while news runs inwards first and is then raised outwards. Changes that
 * matter for matching or falling also notify the grid.
 */
#include "level/board/Block.h"

#include "engine/base/Random.h"
#include "level/board/InGameGrid.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(Block) {
    d.base<PoolableScriptlet>();
    d.field("delayAfterDamage", &Block::delayAfterDamage);
}

// A pooled block still has the values of its last life, so a new field of state needs its reset
// here. Kinds that override this call it first, as it would overwrite their own settings.
void Block::setBlockModel(std::shared_ptr<const BlockModel> model) {
    blockModel = std::move(model);
    linkBit_ = blockModel->linkBit;
    minBlockInBlockChain_ = blockModel->minBlockInMatch3;
    dynamic_ = blockModel->dynamic;
    lifeCount = blockModel->lifeCount;
    damageBypass_ = blockModel->damageByPass;
    unShufflable_ = blockModel->unShufflable();
    isDamagable = blockModel->isDamagable();
    isLinkbitComboDamage = blockModel->isLinkbitComboDamage;
    isDamageOnNearBurst_ = blockModel->isDamageOnNearBurst();
    nearBurstDamageType = blockModel->nearBurstDamageType();
    auto* picky = dynamic_cast<const DamageOnNearBurstBlockModel*>(blockModel.get());
    // A colour mask of 0 or less counts as no restriction, the same as a model of another kind.
    bool isPicky = picky && picky->isDamageOnNearBurstLinkBit > 0;
    isDamageOnNearBurstLinkBit = isPicky ? picky->isDamageOnNearBurstLinkBit : LinkBit::everybody;
    allowDamageOnNearBurst = !blockModel->sparesNeighbours;
    isDamageSubCellsFirst = isFirstFall = true;
    isKindaCollapsing = isDoubleTapDamaged = touchBlock = false;
    isCollapsing_ = isTweening_ = isBeingInteractedWith_ = isDestroyed_ = isAlternativeDeath_ = false;
    deathColor = -1;
    delayFall = 0;
    onFrameChange = 0;
    decoratedBlock_ = decorator_ = nullptr;
    cellPosition = nullptr;
    view = nullptr;
    node()->setLocalScale({1, 1, 1});
}

// Only colours that all layers share remain: a cover with 0b0110 over a block with 0b0010 gives
// 0b0010. One falling layer makes the result 0.
int Block::linkBit() const {
    if (isCollapsing_) return 0;
    return decoratedBlock_ ? linkBit_ & decoratedBlock_->linkBit() : linkBit_;
}

// One fixed layer holds the whole stack in place.
bool Block::dynamic() const { return dynamic_ && (!decoratedBlock_ || decoratedBlock_->dynamic()); }

bool Block::unShufflable() const {
    return unShufflable_ || (decoratedBlock_ && decoratedBlock_->unShufflable());
}

// The most lenient layer decides: 3 over 2 gives 2.
int Block::minBlockInBlockChain() const {
    return decoratedBlock_ ? std::min(minBlockInBlockChain_, decoratedBlock_->minBlockInBlockChain())
                           : minBlockInBlockChain_;
}

LifeRef<Block> Block::setDecoratedBlock(const LifeRef<Block>& block) {
    InGameGrid::notifyGridOfChange();
    LifeRef<Block> previous = std::exchange(decoratedBlock_, block);
    // Unlinked before the new block is linked, so that passing the same block again leaves its
    // decorator set. The previous block keeps its node's parent and its cellPosition; the caller
    // decides what becomes of it.
    if (previous) previous->decorator_ = nullptr;
    if (block) {
        block->node()->setParent(node(), Keep::Local);
        block->node()->setLocalPosition({});
        block->decorator_ = this;
        // The new block may cover others itself, and they all have to know the new place.
        for (auto one = block; one; one = one->decoratedBlock_) one->cellPosition = cellPosition;
    }
    onSetDecoratedBlockEventHandler.raise(previous);
    return previous;
}

void Block::setIsCollapsing(bool falls) {
    // The grid hears only of a change, but startingCollapse is raised on every call with true,
    // even if the block falls already.
    if (falls != isCollapsing_) InGameGrid::notifyGridOfChange();
    isCollapsing_ = falls;
    if (falls) startingCollapse.raise(this);
}

void Block::onShuffleStarted() {
    isTweening_ = true;
    if (view) view->onShuffleStarted();
}

void Block::onShuffleEnded() {
    isTweening_ = false;
    if (view) view->onShuffleEnded();
}

void Block::setIsBeingInteractedWith(bool value) {
    if (std::exchange(isBeingInteractedWith_, value) != value) interactionWithBlockChanged.raise(this, value);
}

bool Block::damage(DamageType type, bool makeCarpet, bool isSilent) {
    damageTypeEventHandler.raise(this, type);
    InGameGrid::notifyGridOfChange();
    // Destroying this block can change decoratedBlock_, yet the hit still has to reach the block
    // that was below when it came.
    LifeRef<Block> inner = decoratedBlock_; // the hit may part them
    // Only reaching exactly 0 destroys: 2 lives become 1 and the block survives, while a count
    // that starts at 0 becomes -1 and survives, too.
    if (--lifeCount == 0) {
        // A number that a blast has set beforehand is kept, so that its victims stay one group; a
        // block that dies alone draws its own.
        if (deathColor < 0) deathColor = Random::shared().range(0, std::numeric_limits<int>::max());
        destroySelf(isSilent);
    } else {
        // It survived, so it must not carry this blast's number into a later death.
        deathColor = -1;
        onDamage(makeCarpet);
    }
    // Without bypass the inner block isn't hit at all. With it the inner block takes the same hit,
    // and its answer counts: a bypassing cover over a block that stops damage gives false.
    return damageBypass() && (!inner || inner->damage(type, makeCarpet, isSilent));
}

void Block::onDamage(bool makeCarpet) {
    damageEventWithCarpet.raise(this, makeCarpet);
    damageEventHandler.raise(this);
}

CellPositions Block::getDmgCellPositions(CellPosition& place, DamageType source) {
    // Mirrors the way of a hit: the inner block is asked only if damage would get through to it.
    return decoratedBlock_ && damageBypass() ? decoratedBlock_->getDmgCellPositions(place, source)
                                             : CellPositions();
}

// One colour must pass both masks: for colours 0b0110, an own mask of 0b0010 and an inner one of
// 0b0100 nothing is left, so there is no hit. Only the next inner block is asked, not deeper ones.
bool Block::isDamageOnNearBurst(DamageType type, int colours) const {
    return isDamageOnNearBurst_ && (type & nearBurstDamageType) && !isCollapsing_ &&
           (colours & isDamageOnNearBurstLinkBit &
            (decoratedBlock_ ? decoratedBlock_->isDamageOnNearBurstLinkBit : LinkBit::everybody));
}

void Block::destroySelf(bool isSilent) {
    // A listener of the death may cause another call; the flag is set first, so the rest runs once
    // per life.
    if (std::exchange(isDestroyed_, true)) return;
    InGameGrid::notifyGridOfChange();
    setIsCollapsing(false);
    // Comes before the unlinking, so that listeners still find the block in its stack and at its
    // position.
    onDestroy(isSilent);
    // Closes the gap in a stack: if A covers B and B covers C, the death of B leaves A covering C.
    // An outermost block has no decorator, so its position has to let it go.
    if (decorator_)
        decorator_->setDecoratedBlock(decoratedBlock_);
    else if (cellPosition)
        cellPosition->removeBlock(*this);
    // Last but for the release, since the steps above still raise events; the next life must not
    // inherit the listeners.
    clearEvents();
    onReadyToRelease();
}

// Marks this block alone, whereas setNormalDeath also resets the blocks inside.
void Block::setAlternativeDeath() {
    isAlternativeDeath_ = true;
    onAlternativeDeathEventHandler.raise(this);
}

void Block::setNormalDeath() {
    if (decoratedBlock_) decoratedBlock_->setNormalDeath();
    isAlternativeDeath_ = false;
    onNormalDeathEventHandler.raise(this);
}

void Block::onFocusIn() {
    if (decoratedBlock_) decoratedBlock_->onFocusIn();
    focusChangeEventHandler.raise(this, true);
}

void Block::onFocusOut() {
    if (decoratedBlock_) decoratedBlock_->onFocusOut();
    // Runs in each layer, so no inner block goes on counting as dragged.
    touchBlock = false;
    focusChangeEventHandler.raise(this, false);
}

void Block::onTouchDown() {
    if (decoratedBlock_) decoratedBlock_->onTouchDown();
    onTouchEventHandler.raise(this, true);
}

void Block::onTouchUp() {
    if (decoratedBlock_) decoratedBlock_->onTouchUp();
    touchBlock = false;
    onTouchEventHandler.raise(this, false);
}

void Block::onGenerated() {
    if (decoratedBlock_) decoratedBlock_->onGenerated();
    onGeneratedEventHandler.raise(this);
}

void Block::onFall() {
    if (decoratedBlock_) decoratedBlock_->onFall();
    onFallEventHandler.raise(this);
}

void Block::onFell() {
    if (decoratedBlock_) decoratedBlock_->onFell();
    onFellEventHandler.raise(this);
}

void Block::setAccent(int layer) {
    if (decoratedBlock_) decoratedBlock_->setAccent(layer);
    if (view) view->setAccent(layer);
}

void Block::showHint(bool isMatch3, IntVector2 shuffleDir) {
    showHintAction.raise(this, isMatch3, shuffleDir);
}

void Block::onCellChange(const Ref<CellPosition>& place) {
    if (view) view->onCellChange(place);
}

// An event added to Block belongs in this list, or its listeners outlive the block's life. Derived
// kinds clear their own, as TNTBlock does.
void Block::clearEvents() {
    auto clear = [](auto&... events) { (events.clear(), ...); };
    clear(destroyEventHandler, damageTypeEventHandler, damageEventHandler, damageEventWithCarpet,
          onGeneratedEventHandler, onFallEventHandler, onFellEventHandler, startingCollapse,
          focusChangeEventHandler, onTouchEventHandler, interactionWithBlockChanged, showHintAction,
          hideHintAction, blockDataChanged, onAlternativeDeathEventHandler, onNormalDeathEventHandler,
          onSetDecoratedBlockEventHandler);
}

}
