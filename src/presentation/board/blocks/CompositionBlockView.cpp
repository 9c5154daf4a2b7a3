/*
 * Draws a composite block as quarters that wear separately. Quarters and parts are matched by
 * index, so both lists need the same order. Whenever a part is hit, all quarters are drawn anew
 * from the allowances.
 */
#include "presentation/board/blocks/CompositionBlockView.h"

#include "engine/base/Maths.h"

namespace game {

DESCRIBE(CompositionBlockView) {
    d.base<BlockView>();
    d.field("quarters", &CompositionBlockView::quarters);
    d.field("stages", &CompositionBlockView::stages);
}

void CompositionBlockView::setModel(Ref<Block> block) {
    BlockView::setModel(block);
    thing_ = block.as<CompositeBlock>();
    thing_->compositePartDamageAction.add({this, &CompositionBlockView::onPartDamage});
    thing_->onInitializationComplete.add({this, &CompositionBlockView::showQuarters});
    for (auto& quarter : quarters) {
        // The allowances are read only once initialization is complete; until then each quarter
        // shows the picture for the most hits.
        quarter->sprite = stages.back();
        quarter->node()->setLocalScale({1, 1, 1});
    }
}

void CompositionBlockView::showQuarters() {
    auto& parts = thing_->compositionBlocks();
    for (size_t i = 0; i < std::min(parts.size(), quarters.size()); ++i) {
        // With three stages an allowance of 5 counts as 3 and shows stages[2], 1 shows stages[0],
        // and 0 hides the quarter.
        int left = std::clamp(parts[i].allowance, 0, int(stages.size()));
        quarters[i]->node()->setActive(left > 0);
        if (left > 0) quarters[i]->sprite = stages[size_t(left - 1)];
    }
}

// An arm that is hit pulls back for a moment.
void CompositionBlockView::onPartDamage(const Ref<Block>& part, int) {
    showQuarters();
    hear(&ElementSounds::soundOnDamage, look().sound);
    // The event names only the part, so its quarter is found by its place in the list.
    auto& parts = thing_->compositionBlocks();
    for (size_t i = 0; i < std::min(parts.size(), quarters.size()); ++i)
        if (parts[i].block == LifeRef<Block>(part))
            Tween::scale(quarters[i]->node(), 1, 0.35).from(0.7f).ease(Ease::OutBack);
}

}
