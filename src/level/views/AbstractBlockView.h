// What the board asks of the picture of a block. The picture follows everything else through the block's events.
//
// It hangs below the block's node. When the block dies, it leaves that node in the block's destroyEventHandler, plays its
// farewell and ends by itself.
#pragma once

#include "core/registry/PoolableScriptlet.h"
#include "engine/base/Event.h"

namespace game {

class Block;
class CellPosition;

class AbstractBlockView : public PoolableScriptlet {
public:
    // For blocks whose death is shown in another way.
    bool useExplosionsOnDeath = true, useAnimationOnDeath = true;
    bool isGathering = false; // it flies to the place of a new bonus
    bool isDestroyed = false;

    virtual void setModel(Ref<Block> block) = 0; // binds it: follows the block and sets its `view`
    Event<Ref<AbstractBlockView>> onSceneNodeDestroyed;

    virtual bool isHidingBlock() const { return false; } // hides the other blocks of the stack
    virtual void setShown(bool) {}                       // false: hidden by another one
    virtual void setOnTop(bool) {}                       // above its neighbours, which it passes in a swap
    virtual void setAccent(int /*layer*/) {}
    virtual void onCellChange(Ref<CellPosition>) {}
    virtual void onShuffleStarted() {}
    virtual void onShuffleEnded() {}
    virtual void multicolorAnimation() {}
    virtual void stopMulticolorAnimation() {}
    // Unseen until it comes out of its generator.
    virtual void hide() {}
    virtual void show() {}
};

// Implemented by the presentation and found in the scene's registry. Without it blocks have no pictures.
class IBlockViewFactory {
public:
    virtual ~IBlockViewFactory() = default;
    // Null: there is no such view.
    virtual Ref<AbstractBlockView> createBlockView(const std::string& name) = 0;
};

}
