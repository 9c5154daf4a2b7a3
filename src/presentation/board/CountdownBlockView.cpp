/*
 * Shows the number of a countdown block and keeps it up to date through the block's change event.
 */
#include "presentation/board/CountdownBlockView.h"

#include "engine/base/Text.h"
#include "level/blocks/special/ICountdown.h"

namespace game {

DESCRIBE(CountdownBlockView) {
    d.base<BlockView>();
    d.field("_counterMesh", &CountdownBlockView::_counterMesh);
    d.field("soon", &CountdownBlockView::soon);
}

void CountdownBlockView::setModel(Ref<Block> block) {
    BlockView::setModel(block);
    block->BlockDataChanged.add({this, &CountdownBlockView::UpdateView});
    // The event tells of later changes, so the first number is set by hand.
    UpdateView(block);
}

void CountdownBlockView::UpdateView(const Ref<Block>& block) {
    int left = block.as<ICountdown>()->CountdownValue();
    std::string text = std::to_string(std::max(0, left));
    // Plays when a number gives way to another, so not for the very first one, nor when some other
    // data of the block has changed.
    if (!_counterMesh->text.empty() && text != _counterMesh->text) Play("damage");
    _counterMesh->text = text;
    static const Colour calm{0.42f, 0.23f, 0.07f}, warning{0.85f, 0.05f, 0.15f};
    _counterMesh->colour = left <= soon ? warning : calm;
}

}
