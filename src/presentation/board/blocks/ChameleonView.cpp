/*
 * Asks the block for its next colour in each frame and paints the tail with it; without a block or
 * a next colour the tail is hidden.
 */
#include "presentation/board/blocks/ChameleonView.h"

#include "level/blocks/obstacles/ColorShuffleBlock.h"
#include "presentation/looks/BlockColours.h"

namespace game {

DESCRIBE(ChameleonView) {
    d.base<PhaseBlockView>();
    d.field("tail", &ChameleonView::tail);
}

void ChameleonView::onFrame() {
    auto next = block() ? block().as<ColorShuffleBlock>()->next() : nullptr;
    tail->setEnabled(bool(next));
    if (next) tail->colour = colourOf(next->linkBit);
}

}
