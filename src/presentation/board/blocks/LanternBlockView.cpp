/*
 * Changes the look of a lantern when its link bit changes, by looking up the view that a block
 * with that bit and one life would have.
 */
#include "presentation/board/blocks/LanternBlockView.h"

#include "level/blocks/obstacles/LanternBlock.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

DESCRIBE(LanternBlockView) { d.base<BlockView>(); }

void LanternBlockView::setModel(Ref<Block> block) {
    BlockView::setModel(block);
    block.as<LanternBlock>()->onLinkBitChangedEvent.add({this, &LanternBlockView::onLinkBitChanged});
}

void LanternBlockView::onLinkBitChanged(int linkBit) {
    // A copy, because the life count is changed for the lookup alone; the block's own model must
    // keep its value.
    auto lit = std::static_pointer_cast<BlockModel>(block()->blockModel->clone());
    lit->lifeCount = 1;
    // Kept across show(), so that a new look does not alter the way this block ends.
    bool flies = isAlternativeDeath;
    show(InGameModelsCollection::instance().getFixedBlockModelView(*lit, linkBit), 1);
    isAlternativeDeath = flies;
}

}
