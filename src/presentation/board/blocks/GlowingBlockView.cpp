/*
 * Lights an extra sprite while the block has exactly one life. The state is worked out anew after
 * setModel and after each hit.
 */
#include "presentation/board/blocks/GlowingBlockView.h"

namespace game {

DESCRIBE(GlowingBlockView) {
    d.base<BlockView>();
    d.field("glow", &GlowingBlockView::glow);
}

void GlowingBlockView::setModel(Ref<Block> block) {
    BlockView::setModel(block);
    glow->sprite = look().glow;
    shine(*block);
}

void GlowingBlockView::onDamageEvent(const Ref<Block>& block) {
    BlockView::onDamageEvent(block);
    shine(*block);
}

void GlowingBlockView::onDestroyEvent(const Ref<Block>& block, bool isSilent) {
    // Put out first, so that the glow is gone when the base class begins the ending.
    glow->node()->setActive(false);
    BlockView::onDestroyEvent(block, isSilent);
}

}
