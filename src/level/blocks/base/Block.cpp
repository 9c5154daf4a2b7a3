/*
 * Keeps a block's state and its place in a stack, where decoratedBlock_ points inwards and
 * decorator_ outwards. setBlockModel copies the model's values into fields for one life, and
 * setDecoratedBlock is what ties and parts two layers. A hit goes from damage to onDamage or, with
 * the last life, to destroySelf, which closes the gap in the stack or empties the cell before the
 * block is released. Focus, touch and fall notices reach the inner layers first, then the
 * listeners of this one.
 */
#include "level/blocks/base/Block.h"

#include "engine/base/Random.h"
#include "level/session/grid/InGameGrid.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(Block) {
    d.base<PoolableScriptlet>();
    d.field("delayAfterDamage", &Block::delayAfterDamage);
}

// Must reset whatever a life can change, since the same object serves many lives. Listeners are
// not dropped here but in destroySelf.
void Block::setBlockModel(std::shared_ptr<const BlockModel> model) {
    static const std::set<std::string_view> forbiddenViews{
        "bv_chain1", "bv_chain2", "bv_chain3", "iceBlock1", "iceBlock2", "fireflyJar", "ivyBlockView"};
    blockModel = std::move(model);
    _linkBit = blockModel->LinkBit;
    minBlockInBlockChain_ = blockModel->MinBlockInMatch3;
    _dynamic = blockModel->Dynamic;
    lifeCount = blockModel->LifeCount;
    _damageBypass = blockModel->DamageByPass;
    unShufflable = blockModel->UnShufflable();
    isDamagable = blockModel->IsDamagable();
    IsLinkbitComboDamage = blockModel->IsLinkbitComboDamage;
    isDamageOnNearBurst = blockModel->IsDamageOnNearBurst();
    nearBurstDamageType = blockModel->nearBurstDamageType();
    auto* picky = dynamic_cast<const DamageOnNearBurstBlockModel*>(blockModel.get());
    // Without a colour mask above 0 the block takes near bursts of each colour, through
    // linkBitEverybody.
    bool isPicky = picky && picky->IsDamageOnNearBurstLinkBit > 0;
    isDamageOnNearBurstLinkBit = isPicky ? picky->IsDamageOnNearBurstLinkBit : linkBitEverybody;
    allowDamageOnNearBurst = !forbiddenViews.contains(blockModel->View);
    isDamageSubCellsFirst = IsFirstFall = true;
    IsKindaCollapsing = isDoubleTapDamaged = touchBlock = false;
    isCollapsing_ = isTweening_ = isBeingInteractedWith_ = isDestroyed_ = IsAlternativeDeth_ = false;
    // Negative means that no death colour is chosen yet; damage picks one if it is still so at the
    // last hit.
    deathColor = -1;
    DelayFall = 0;
    onFrameChange = 0;
    decoratedBlock_ = decorator_ = nullptr;
    cellPosition = nullptr;
    view = nullptr;
    node()->setLocalScale({1, 1, 1});
}

int Block::linkBit() const {
    if (isCollapsing_) return 0;
    // A colour must be in each layer to count: 0b0110 over 0b0100 leaves 0b0100. A falling layer
    // anywhere inwards turns the result into 0.
    return decoratedBlock_ ? _linkBit & decoratedBlock_->linkBit() : _linkBit;
}

bool Block::dynamic() const { return _dynamic && (!decoratedBlock_ || decoratedBlock_->dynamic()); }

bool Block::UnShufflable() const {
    return unShufflable || (decoratedBlock_ && decoratedBlock_->UnShufflable());
}

int Block::minBlockInBlockChain() const {
    // The least demanding layer decides: 3 over 2 gives 2.
    return decoratedBlock_ ? std::min(minBlockInBlockChain_, decoratedBlock_->minBlockInBlockChain())
                           : minBlockInBlockChain_;
}

// Puts a block, or with null nothing, under this one and returns what was there. The caller then
// owns that reference; the old block keeps its own cellPosition and its own inner blocks.
LifeRef<Block> Block::setDecoratedBlock(const LifeRef<Block>& block) {
    InGameGrid::NotifyGridOfChange();
    LifeRef<Block> previous = std::exchange(decoratedBlock_, block);
    // Cleared before the new link is set, so that setting the same block again still leaves it
    // with the right decorator_.
    if (previous) previous->decorator_ = nullptr;
    if (block) {
        block->node()->setParent(node(), Keep::Local);
        block->node()->setLocalPosition({});
        block->decorator_ = this;
        // The new block may bring a stack of its own, and each layer of it has to know the cell.
        for (auto one = block; one; one = one->decoratedBlock_) one->cellPosition = cellPosition;
    }
    OnSetDecoratedBlockEventHandler.raise(previous);
    return previous;
}

void Block::SetIsCollapsing(bool falls) {
    if (falls != isCollapsing_) InGameGrid::NotifyGridOfChange();
    isCollapsing_ = falls;
    // Raised at each call with true, even when the block already falls. The end of a fall raises
    // nothing here.
    if (falls) StartingCollapse.raise(this);
}

void Block::OnShuffleStarted() {
    isTweening_ = true;
    if (view) view->OnShuffleStarted();
}

void Block::OnShuffleEnded() {
    isTweening_ = false;
    if (view) view->OnShuffleEnded();
}

void Block::SetIsBeingInteractedWith(bool value) {
    // exchange yields the old value, so listeners hear of real changes only.
    if (std::exchange(isBeingInteractedWith_, value) != value) InteractionWithBlockChanged.raise(this, value);
}

bool Block::damage(DamageType type, bool makeCarpet, bool isSilent) {
    // Comes before the life is taken: listeners still see the old lifeCount.
    damageTypeEventHandler.raise(this, type);
    InGameGrid::NotifyGridOfChange();
    LifeRef<Block> inner = decoratedBlock_; // the hit may part them
    if (--lifeCount == 0) {
        // Chosen before destroySelf, so that what happens at the death can use it. A colour set
        // beforehand, 0 included, is kept.
        if (deathColor < 0) deathColor = Random::shared().range(0, std::numeric_limits<int>::max());
        destroySelf(isSilent);
    } else {
        // The block survived, so a colour meant for this hit must not carry over to a later one.
        deathColor = -1;
        onDamage(makeCarpet);
    }
    // The inner block is hit only after this one and only if damage passes. The result is true
    // when each layer let it through, so one blocking layer shields whatever lies below.
    return damageBypass() && (!inner || inner->damage(type, makeCarpet, isSilent));
}

void Block::onDamage(bool makeCarpet) {
    damageEventWithCarpet.raise(this, makeCarpet);
    damageEventHandler.raise(this);
}

CellPositions Block::GetDmgCellPositions(CellPosition& place, DamageType source) {
    // Goes inwards as long as damage passes; a layer that blocks it, or the innermost plain one,
    // ends the search with an empty list.
    return decoratedBlock_ && damageBypass() ? decoratedBlock_->GetDmgCellPositions(place, source)
                                             : CellPositions();
}

bool Block::IsDamageOnNearBurst(DamageType type, int colours) const {
    // The burst's colours must fit this block's mask and that of the block directly beneath it.
    // Deeper layers are not asked.
    return isDamageOnNearBurst && (type & nearBurstDamageType) && !isCollapsing_ &&
           (colours & isDamageOnNearBurstLinkBit &
            (decoratedBlock_ ? decoratedBlock_->isDamageOnNearBurstLinkBit : linkBitEverybody));
}

void Block::destroySelf(bool isSilent) {
    // Removal and listeners may lead back here, and the second call must not release the block
    // twice. The flag stays set until the next setBlockModel.
    if (std::exchange(isDestroyed_, true)) return;
    InGameGrid::NotifyGridOfChange();
    SetIsCollapsing(false);
    onDestroy(isSilent);
    // A covered block isn't the one that its cell holds, so its decorator takes over the inner
    // block instead. Only the outermost block is removed through the cell.
    if (decorator_)
        decorator_->setDecoratedBlock(decoratedBlock_);
    else if (cellPosition)
        cellPosition->RemoveBlock(*this);
    // Comes after the steps above, so that they still reach the listeners, and before the release,
    // so that none stays for the next life.
    clearEvents();
    onReadyToRelease();
}

void Block::setAlternativeDeth() {
    IsAlternativeDeth_ = true;
    onAlternativeDethEventHandler.raise(this);
}

void Block::setNormalDeath() {
    // Goes through the whole stack, while setAlternativeDeth marks this block alone.
    if (decoratedBlock_) decoratedBlock_->setNormalDeath();
    IsAlternativeDeth_ = false;
    onNormalDethEventHandler.raise(this);
}

void Block::onFocusIn() {
    if (decoratedBlock_) decoratedBlock_->onFocusIn();
    focusChangeEventHandler.raise(this, true);
}

void Block::onFocusOut() {
    if (decoratedBlock_) decoratedBlock_->onFocusOut();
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

void Block::OnGenerated() {
    if (decoratedBlock_) decoratedBlock_->OnGenerated();
    OnGeneratedEventHandler.raise(this);
}

void Block::onFall() {
    if (decoratedBlock_) decoratedBlock_->onFall();
    onFallEventHandler.raise(this);
}

void Block::onFell() {
    if (decoratedBlock_) decoratedBlock_->onFell();
    onFellEventHandler.raise(this);
}

void Block::SetAccent(int layer) {
    if (decoratedBlock_) decoratedBlock_->SetAccent(layer);
    if (view) view->SetAccent(layer);
}

void Block::ShowHint(bool isMatch3, IntVector2 shuffleDir) {
    ShowHintAction.raise(this, isMatch3, shuffleDir);
}

void Block::OnCellChange(const Ref<CellPosition>& place) {
    if (view) view->OnCellChange(place);
}

void Block::clearEvents() {
    // A new event of this class must join the list below, or its listeners survive into the
    // block's next life.
    auto clear = [](auto&... events) { (events.clear(), ...); };
    clear(destroyEventHandler, damageTypeEventHandler, damageEventHandler, damageEventWithCarpet,
          OnGeneratedEventHandler, onFallEventHandler, onFellEventHandler, StartingCollapse,
          focusChangeEventHandler, onTouchEventHandler, InteractionWithBlockChanged, ShowHintAction,
          HideHintAction, BlockDataChanged, onAlternativeDethEventHandler, onNormalDethEventHandler,
          OnSetDecoratedBlockEventHandler);
}

}
