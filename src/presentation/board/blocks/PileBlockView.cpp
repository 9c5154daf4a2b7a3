/*
 * Shows the count of a block as single pieces. Each change of its data redraws them and plays two
 * sounds, one common and one of the block's look; the first drawing in setModel is silent.
 */
#include "presentation/board/blocks/PileBlockView.h"

#include "level/blocks/special/ICountdown.h"

namespace game {

DESCRIBE(PileBlockView) {
    d.base<BlockView>();
    d.field("pieces", &PileBlockView::pieces);
}

void PileBlockView::setModel(Ref<Block> block) {
    BlockView::setModel(block);
    block->blockDataChanged.add({this, [this](const Ref<Block>& one) {
                                     showPieces(one);
                                     play("damage");
                                     hear(&ElementSounds::soundOnDamage, look().sound);
                                 }});
    showPieces(block);
}

void PileBlockView::showPieces(const Ref<Block>& block) {
    int left = block.as<ICountdown>()->countdownValue();
    // With six pieces and 4 left, 0 to 3 stay; a count above six shows all.
    for (size_t i = 0; i < pieces.size(); ++i) pieces[i]->setActive(int(i) < left);
}

}
