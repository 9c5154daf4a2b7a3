/*
 * Keeps a number in step with the countdown of its block. Each blockDataChanged leads through
 * updateView to showCount, which derived views override to add their own effects. The first count
 * is shown from within setModel, so such views must be ready before they call it.
 */
#include "presentation/board/blocks/CountdownBlockView.h"

#include "engine/base/Text.h"
#include "level/blocks/special/ICountdown.h"

namespace game {

DESCRIBE(CountdownBlockView) {
    d.base<BlockView>();
    d.field("_counterMesh", &CountdownBlockView::counterMesh);
    d.field("soon", &CountdownBlockView::soon);
}

void CountdownBlockView::setModel(Ref<Block> block) {
    BlockView::setModel(block);
    counterMesh->text.clear(); // of the life before
    block->blockDataChanged.add({this, &CountdownBlockView::updateView});
    updateView(block);
}

void CountdownBlockView::updateView(const Ref<Block>& block) {
    showCount(block.as<ICountdown>()->countdownValue());
}

void CountdownBlockView::showCount(int left) {
    std::string text = std::to_string(std::max(0, left));
    // An empty text means the first count, which is silent. Counts below zero read as 0, so going
    // from 0 to -1 is silent too.
    if (!counterMesh->text.empty() && text != counterMesh->text) play("damage");
    counterMesh->text = text;
    static const Colour calm{0.42f, 0.23f, 0.07f}, warning{0.85f, 0.05f, 0.15f};
    // The limit itself warns: with soon at 1, both 1 and 0 are red.
    counterMesh->colour = left <= soon ? warning : calm;
}

}
