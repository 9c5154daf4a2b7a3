// Draws neighbouring blocks of its kind as one area, also where they lie under others. What they cover shines through,
// unless the template has pictures of its own for it.
#pragma once

#include "presentation/board/AreaBorders.h"
#include "presentation/board/BlockView.h"

namespace game {

class BlockViewWithCornersNBorders : public BlockView, public AreaBorders {
public:
    struct ViewSpritesPair {
        std::string view; // of the covered block
        std::vector<Ref<Sprite>> sprites;
        static void describe(Describe<ViewSpritesPair>&);
    };
    std::vector<ViewSpritesPair> spriteViewMap;
    bool useLifeSelectionRule = false; // the sprite goes by the lives that are left, else by chance

    void setModel(Ref<Block> block) override;
    bool isHidingBlock() const override { return !spriteViewMap.empty(); }
    static void describe(Describe<BlockViewWithCornersNBorders>&);

protected:
    // A block of this view hides the area from its neighbours.
    virtual std::string exceptionBlockView() const { return {}; }

    void onDestroyEvent(const Ref<Block>& block, bool isSilent) override;
    void onDamageEvent(const Ref<Block>& block) override;
    void onFellEvent(const Ref<Block>& block) override;

private:
    bool isSame(const CellPosition& near) const;
    void follow(); // the neighbours of its place
    void unfollow();
    void notMainBlockChanged();
    void setUpView();
    void setMainElementSprite();

    std::vector<Ref<CellPosition>> subscribedCells_;
};

}
