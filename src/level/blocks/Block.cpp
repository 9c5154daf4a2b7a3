/*
 * Runs the life of a block, from taking a model to going back to the factory. setBlockModel resets
 * the state that a pooled block brings from its last life, hits then count lifeCount down, and the
 * last one leads to destroySelf. Questions about colours, movement and shuffling go inwards
 * through decoratedBlock and combine the answers. Changes that matter to matching are reported to
 * the grid before listeners hear of them.
 */
#include "level/blocks/Block.h"

#include "engine/scene/Time.h"
#include "level/grid/CellPosition.h"
#include "level/grid/InGameGrid.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(Block) { d.base<Scriptlet>(); }

void Block::setBlockModel(std::shared_ptr<const BlockModel> model) {
    blockModel = std::move(model);
    lifeCount = blockModel->LifeCount;
    decoratedBlock = nullptr;
    cellPosition = nullptr;
    isCollapsing_ = IsKindaCollapsing = false;
    node()->setLocalScale({1, 1, 1});
    // Blocks are reused, so listeners left from the last life would otherwise hear about this one.
    destroyEventHandler.clear();
    for (auto* event :
         {&damageEventHandler, &onFallEventHandler, &onFellEventHandler, &OnGeneratedEventHandler})
        event->clear();
    focusChangeEventHandler.clear();
    ShowHintAction.clear();
    HideHintAction.clear();
}

int Block::linkBit() const {
    if (isCollapsing_) return 0;
    // Only colours that the whole stack shares remain: 0b0011 over 0b0110 links as 0b0010. One
    // falling layer makes it 0.
    return decoratedBlock ? blockModel->LinkBit & decoratedBlock->linkBit() : blockModel->LinkBit;
}

bool Block::dynamic() const { return blockModel->Dynamic && (!decoratedBlock || decoratedBlock->dynamic()); }

bool Block::UnShufflable() const {
    return blockModel->UnShufflable() || (decoratedBlock && decoratedBlock->UnShufflable());
}

int Block::minBlockInBlockChain() const {
    int own = blockModel->MinBlockInMatch3;
    return decoratedBlock ? std::min(own, decoratedBlock->minBlockInBlockChain()) : own;
}

void Block::SetIsCollapsing(bool falls) {
    // Repeated calls with the same value raise nothing, so each start and end of a fall is told
    // once.
    if (falls == isCollapsing_) return;
    isCollapsing_ = falls;
    InGameGrid::NotifyGridOfChange();
    (falls ? onFallEventHandler : onFellEventHandler).raise(this);
}

bool Block::damage(DamageType type, bool isSilent) {
    InGameGrid::NotifyGridOfChange();
    LifeRef<Block> inner = decoratedBlock; // this one may be gone after the hit
    // Read before the hit, because destroySelf hands the block back to the pool, where it may get
    // another model.
    bool passes = blockModel->DamageByPass;
    // With lifeCount 2 the first hit raises damageEventHandler and the second destroys the block.
    // The inner block is hit only if this one lets damage pass.
    if (--lifeCount == 0)
        destroySelf(isSilent);
    else
        damageEventHandler.raise(this);
    return passes && (!inner || inner->damage(type, isSilent));
}

void Block::destroySelf(bool isSilent) {
    // Set directly and not through SetIsCollapsing, so a block destroyed in its fall raises no
    // onFellEventHandler.
    isCollapsing_ = false;
    InGameGrid::NotifyGridOfChange();
    auto grid = InGameGrid::Live();
    if (cellPosition) cellPosition->RemoveBlock(*this);
    destroyEventHandler.raise(this, isSilent);
    // Must come last: after it the block belongs to the pool. Listeners above still see its model,
    // but it has left its cell.
    if (grid) grid->Blocks().Release(*this, isSilent);
}

bool Block::IsDamageOnNearBurst(DamageType type, int colour) const {
    if (!blockModel->IsDamageOnNearBurst() || isCollapsing_ || !(type & blockModel->nearBurstDamageType()))
        return false;
    auto* picky = dynamic_cast<const DamageOnNearBurstBlockModel*>(blockModel.get());
    // A link bit of 0 in the model means no preference and becomes ANY_COLOUR. A burst whose
    // colour is 0 still never counts.
    int colours = picky && picky->IsDamageOnNearBurstLinkBit ? picky->IsDamageOnNearBurstLinkBit : ANY_COLOUR;
    return colours & colour;
}

bool Block::allowDamageOnNearBurst() const {
    static const std::set<std::string_view> quiet{"bv_chain1", "bv_chain2",  "bv_chain3",   "iceBlock1",
                                                  "iceBlock2", "fireflyJar", "ivyBlockView"};
    return !quiet.contains(blockModel->View);
}

}
