// Whatever stands on the board: it can be matched, swapped, damaged, destroyed, and falls. It never draws itself: its view
// follows it.
//
// Blocks cover each other: the position holds the outermost one, whose decoratedBlock is the next inner one. A block is
// made by BlockFactoryController, placed by CellPosition::setBlock, and hit through DamagingManager. It comes from a pool:
// hold it by LifeRef. What it raises is for listeners of this life only.
#pragma once

#include "core/registry/PoolableScriptlet.h"
#include "engine/base/Event.h"
#include "level/board/CellPositions.h"
#include "level/views/AbstractBlockView.h"
#include "models/elements/BlockModel.h"
#include "models/ingame/IntVector2.h"

namespace game {

class Block : public PoolableScriptlet {
public:
    std::shared_ptr<const BlockModel> blockModel;
    LifeRef<AbstractBlockView> view;
    Ref<CellPosition> cellPosition; // stays when the block is taken away or dies
    int lifeCount = 0;

    // Starts a life with the settings of the model. A kind may change its own afterwards.
    virtual void setBlockModel(std::shared_ptr<const BlockModel> model);
    int linkBit_ = 0; // colours that it matches
    bool dynamic_ = false;
    bool unShufflable_ = false;
    bool isDamagable = false;
    bool damageBypass_ = false; // a hit goes on to what lies below
    bool isLinkbitComboDamage = false;
    bool isDamageOnNearBurst_ = false; // damage next to it hits it, too: of these types and colours
    DamageType nearBurstDamageType = DamageType::None;
    int isDamageOnNearBurstLinkBit = LinkBit::everybody;
    bool allowDamageOnNearBurst = true; // damage to it counts for its neighbours
    bool isDamageSubCellsFirst = true;  // getDmgCellPositions are hit before the block
    float delayAfterDamage = 0;         // seconds that a pass through several blocks waits here

    // Of the whole stack from here inwards.
    int linkBit() const; // 0 while it falls
    bool dynamic() const;
    bool unShufflable() const;
    int minBlockInBlockChain() const; // the smallest figure that it may be matched in
    bool willLink(const Block& other) const { return linkBit() & other.linkBit(); }

    const LifeRef<Block>& decoratedBlock() const { return decoratedBlock_; }
    const LifeRef<Block>& decorator() const { return decorator_; } // that covers this one
    LifeRef<Block> setDecoratedBlock(const LifeRef<Block>& block); // null: none. Gives the one before

    bool isCollapsing() const { return isCollapsing_; } // it falls
    void setIsCollapsing(bool falls);
    bool isKindaCollapsing = false; // held by an effect: a blast, a combo, the wind
    bool isFirstFall = true;        // for the solver of falls
    int delayFall = 0;              // the same
    long onFrameChange = 0;         // the frame in which it came to its position

    bool isDoubleTapDamaged = false; // a double tap fires it
    virtual bool restoreDoubleTapDamaged() const { return false; }
    bool touchBlock = false; // the finger drags it
    bool isTweening() const { return isTweening_; }
    void onShuffleStarted();
    void onShuffleEnded();
    bool isBeingInteractedWith() const { return isBeingInteractedWith_; }
    void setIsBeingInteractedWith(bool value);

    // Takes a life; the last one destroys it. True when the damage also reaches the ground.
    virtual bool damage(DamageType type, bool makeCarpet = false, bool isSilent = false);
    virtual bool damageBypass() const { return damageBypass_; }
    virtual bool damagableForDamageType(DamageType) const { return true; }
    virtual CellPositions getDmgCellPositions(CellPosition& place, DamageType source); // what it takes along
    bool isDamageOnNearBurst(DamageType type, int colours) const;

    // It leaves the board and its pool takes it back. Silently: without a farewell.
    virtual void destroySelf(bool isSilent = false);
    bool destroyed() const { return isDestroyed_; }
    int deathColor = -1; // what one blast destroyed has one number; -1: none

    virtual bool isTarget() const { return isAlternativeDeath_; } // it dies by flying to its goal
    void setAlternativeDeath();
    void setNormalDeath();

    virtual std::vector<LifeRef<Block>> innerBlocks() const { return {}; } // that it is made of
    virtual bool canProduceBlock(const BlockModel&) const { return false; }
    virtual int getIdForCombo() const { return blockModel->id; }

    // News for the stack: inner blocks first.
    void onFocusIn(); // selected, or about to be hit
    void onFocusOut();
    void onTouchDown();
    void onTouchUp();
    void onGenerated();
    void onFall();
    void onFell();
    void setAccent(int layer);
    // For this block.
    void showHint(bool isMatch3, IntVector2 shuffleDir); // the way in which it should be swapped, or zero
    void hideHint() { hideHintAction.raise(this); }
    void onBlockDataChanged() { blockDataChanged.raise(this); }
    virtual void onCellChange(const Ref<CellPosition>& place); // it comes to this position

    Event<Ref<Block>, bool> destroyEventHandler;          // silently? It still stands at its place
    Event<Ref<Block>, DamageType> damageTypeEventHandler; // each hit, before it counts
    Event<Ref<Block>> damageEventHandler;                 // a hit that it survived
    Event<Ref<Block>, bool> damageEventWithCarpet;        // the same, and whether carpet spreads here
    Event<Ref<Block>> onGeneratedEventHandler, onFallEventHandler, onFellEventHandler, startingCollapse;
    Event<Ref<Block>, bool> focusChangeEventHandler, onTouchEventHandler, interactionWithBlockChanged;
    Event<Ref<Block>, bool, IntVector2> showHintAction;
    Event<Ref<Block>> hideHintAction, blockDataChanged, onAlternativeDeathEventHandler,
        onNormalDeathEventHandler;
    Event<LifeRef<Block>> onSetDecoratedBlockEventHandler; // the inner block before

    static void describe(Describe<Block>&);

protected:
    virtual void onDestroy(bool isSilent) { destroyEventHandler.raise(this, isSilent); }
    virtual void onDamage(bool makeCarpet);

private:
    friend CellPosition;

    void clearEvents();

    LifeRef<Block> decoratedBlock_, decorator_;
    int minBlockInBlockChain_ = 0;
    bool isCollapsing_ = false, isTweening_ = false, isBeingInteractedWith_ = false;
    bool isDestroyed_ = false, isAlternativeDeath_ = false;
};

}
