/*
 * Redraws the lives and plays a sound whenever the block reports changed data, since getting lives
 * back is not a damage event.
 */
#include "presentation/board/blocks/HealingBlockView.h"

namespace game {

DESCRIBE(HealingBlockView) { d.base<BlockView>(); }

void HealingBlockView::setModel(Ref<Block> block) {
    BlockView::setModel(block);
    block->blockDataChanged.add({this, [this](const Ref<Block>& one) {
                                     showLives(one->lifeCount);
                                     play("generated");
                                 }});
}

}
