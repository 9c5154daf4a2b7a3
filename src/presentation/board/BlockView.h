// The picture of a block. It follows its block through the block's events; views of special blocks derive from it and
// change what these do. An ElementLook names the template.
#pragma once

#include "engine/draw/Drawable.h"
#include "level/board/Block.h"
#include "presentation/board/BlockTrail.h"
#include "presentation/board/ElementView.h"

namespace game {

class BlockView : public ElementView<AbstractBlockView>, public virtual DrawGroup {
public:
    void setModel(Ref<Block> block) override;
    void setShown(bool isShown) override { picture()->setEnabled(isShown); }
    void setOnTop(bool isOnTop) override;
    void onShuffleStarted() override;
    void onShuffleEnded() override;
    void melt(double seconds);   // into the light of a new bonus
    void bump(IntVector2 way);   // a swap that matches nothing ends there
    void refuse(IntVector2 way); // it can't follow the finger

    // A block that enters the board is seen only behind the edge that it comes from.
    void change(DrawState& state) const override;
    static void describe(Describe<BlockView>&);

protected:
    const LifeRef<Block>& block() const { return block_; } // absent once it is dead

    virtual void onDestroyEvent(const Ref<Block>& block, bool isSilent);
    virtual void onDamageEvent(const Ref<Block>& block);
    virtual void onFocusChangeEvent(const Ref<Block>& block, bool isInFocus);
    virtual void onGeneratedEvent(const Ref<Block>& block);
    virtual void onFallEvent(const Ref<Block>& block);
    virtual void onFellEvent(const Ref<Block>& block);
    virtual void showHint(const Ref<Block>& block, bool isMatch3, IntVector2 direction);
    virtual void hideHint(const Ref<Block>& block);

private:
    void springAside(Vec3 home);
    void dropHint();
    void bounce(float seconds);
    void nod(float share);

    LifeRef<Block> block_;
    LifeRef<BlockTrail> trail_; // of a swap
    Ref<CellPosition> entry_;   // through which it comes in
    Vec2 fallWay_;              // one cell along gravity
    Vec2 hintWay_;
    Ref<SpriteRenderer> hint_; // the light below it
};

}
