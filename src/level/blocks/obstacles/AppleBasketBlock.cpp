/*
 * Counts hits in apples_ instead of life points, collects one find for each and destroys the whole
 * basket at zero.
 */
#include "level/blocks/obstacles/AppleBasketBlock.h"

#include "level/board/GridOperationsHelper.h"

namespace game {

DESCRIBE(AppleBasketBlock) {
    d.base<CompositeBlock>().implements<ICountdown>().tag(elementType, "appleBasketBlock");
}

void AppleBasketBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    // Only 4 and 6 are taken from the model; a lifeCount of 5, for example, gives 8. It is read
    // before the model is moved away.
    apples_ = model->lifeCount == 4 || model->lifeCount == 6 ? model->lifeCount : usualApples;
    CompositeBlock::setBlockModel(std::move(model));
}

void AppleBasketBlock::onInitializationCompleteTrigger() {
    CompositeBlock::onInitializationCompleteTrigger();
    for (auto& part : compositionBlocks()) part.block->isDamagable = true;
}

bool AppleBasketBlock::damage(DamageType, bool, bool) {
    // A hit after the last one must not throw out another.
    if (destroyed()) return true;
    auto grid = InGameGrid::live();
    auto apple = grid->blockBank().getModelByView("appleBlockView");
    Vec2 middle{grid->cellWidth / 2, -grid->cellHeight / 2};
    --apples_;
    // Told after the count has changed, so that countdownValue is already the new one.
    onBlockDataChanged();
    if (cellPosition) GridOperationsHelper::collectFrom(*cellPosition, apple, middle);
    if (apples_ <= 0) destroySelf();
    return true;
}

}
