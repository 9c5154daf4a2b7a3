// Shines from within once a single hit is left to it.
#pragma once

#include "presentation/board/BlockView.h"

namespace game {

class GlowingBlockView : public BlockView {
public:
    Ref<SpriteRenderer> glow;

    void setModel(Ref<Block> block) override;
    static void describe(Describe<GlowingBlockView>&);

protected:
    void onDamageEvent(const Ref<Block>& block) override;
    void onDestroyEvent(const Ref<Block>& block, bool isSilent) override;

private:
    void shine(const Block& block) { glow->node()->setActive(block.lifeCount == 1); }
};

}
