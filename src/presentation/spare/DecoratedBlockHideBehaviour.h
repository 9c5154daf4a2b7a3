// For the template of a block's picture: what the block covers is unseen as long as it is there.
#pragma once

#include "level/board/Block.h"

namespace game {

class DecoratedBlockHideBehaviour : public Scriptlet {
public:
    void onEnable() override;
    static void describe(Describe<DecoratedBlockHideBehaviour>&);

protected:
    virtual void hideDecoratedBlock();

    LifeRef<Block> targetBlock_;               // that covers the other one
    Vec3 previousVisibilityState_ = {1, 1, 1}; // the other one's scale

private:
    Steplet setUpBlocks();
    void onSetDecoratedBlock();
    void showDecoratedBlock();
};

// Smaller instead of unseen.
class DecoratedBlockHideScaleBehaviour : public DecoratedBlockHideBehaviour {
public:
    static void describe(Describe<DecoratedBlockHideScaleBehaviour>&);

protected:
    void hideDecoratedBlock() override;
};

}
