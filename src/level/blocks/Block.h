// Whatever stands in a cell of the board: it can be matched, swapped, damaged, destroyed, and falls.
//
// Blocks cover each other: the position holds the outermost one, whose decoratedBlock is the next inner one. What
// matching, swaps and falls ask of a block counts for the whole stack. A destroyed block leaves at once; its view stays
// for its own farewell. Blocks come from a pool: hold them by LifeRef.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/scene/SceneNode.h"
#include "models/elements/BlockModel.h"
#include "models/ingame/IntVector2.h"

namespace game {

class CellPosition;

class Block : public Scriptlet {
public:
    static constexpr int ANY_COLOUR = 0x7fff;

    std::shared_ptr<const BlockModel> blockModel;
    LifeRef<Block> decoratedBlock;
    Ref<CellPosition> cellPosition;
    int lifeCount = 0;
    long onFrameChange = 0;         // the frame in which it came into its cell
    bool IsKindaCollapsing = false; // held by an effect

    virtual void setBlockModel(std::shared_ptr<const BlockModel> model); // starts a life

    // Of the whole stack from here inwards.
    int linkBit() const; // colours; 0 while it falls
    bool dynamic() const;
    bool UnShufflable() const;
    int minBlockInBlockChain() const;
    bool willLink(const Block& other) const { return linkBit() & other.linkBit(); }

    bool isCollapsing() const { return isCollapsing_; } // it falls
    void SetIsCollapsing(bool falls);

    // Takes a life, the last one destroys it. True when the damage also reaches what lies below the stack.
    bool damage(DamageType type, bool isSilent = false);
    virtual void destroySelf(bool isSilent = false);
    // Where the damage next to this block counts, and of which colours.
    bool IsDamageOnNearBurst(DamageType type, int colour) const;
    // Whether damage to it hurts its neighbours.
    bool allowDamageOnNearBurst() const;

    // Raised for listeners of this life only.
    Event<Ref<Block>, bool> destroyEventHandler; // silently?
    Event<Ref<Block>> damageEventHandler, onFallEventHandler, onFellEventHandler, OnGeneratedEventHandler;
    Event<Ref<Block>, bool> focusChangeEventHandler;
    Event<IntVector2> ShowHintAction; // the direction of the hinted swap
    Event<> HideHintAction;

    static void describe(Describe<Block>&);

private:
    bool isCollapsing_ = false;
};

}
