// The picture of one block or of one layer of the ground. It stands below its element's node and shows what happens to
// it. When the element dies, the picture says farewell where it was, then the BoardView uses it again.
#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "level/blocks/base/Block.h"
#include "level/session/grid/Cell.h"

namespace game {

struct ElementLook;

class ElementView : public Scriptlet, public virtual DrawGroup {
public:
    // These start a life.
    void setModel(const Ref<Block>& block, const ElementLook& look);
    void setModel(const Ref<Cell>& cell, const ElementLook& look);

    // The animator's parameters: "click", "generated", "idle1" …
    void Play(const char* trigger) { animator_->setTrigger(trigger); }
    // Plays its end below another node, then calls back.
    void Farewell(const Ref<SceneNode>& newParent, Action<Ref<ElementView>> over);
    void destroySelf() { std::exchange(farewellOver_, {})(this); }

    void onCreate() override;
    // A block that enters the board is seen only behind the edge that it comes from.
    void change(DrawState& state) const override;
    static void describe(Describe<ElementView>&);

private:
    void show(const ElementLook& look, int lives, bool isBlock);
    void showLives(int lives);
    void onFallEvent(const Ref<Block>& block);
    void onFellEvent(const Ref<Block>& block);
    void onFocusChangeEvent(const Ref<Block>& block, bool isInFocus);
    void ShowHint(const Ref<Block>& block, bool isMatch3, IntVector2 direction);
    void HideHint();
    void squash(float share);
    void nod(float share);
    void place(Vec2 offset, Vec2 scale);

    Ref<Animator> animator_;
    Ref<SpriteRenderer> picture_;
    const ElementLook* look_ = nullptr;
    Ref<CellPosition> entry_; // through which it comes in
    Vec2 fallWay_;            // one cell along gravity
    Vec2 hintWay_;
    Tween motion_;
    Action<Ref<ElementView>> farewellOver_;
};

}
