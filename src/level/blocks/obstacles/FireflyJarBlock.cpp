/*
 * Lets a firefly out on damage and on destruction, unless the destruction is silent. createFireFly
 * takes a firefly model from the block bank and has it collected from the jar's position.
 */
#include "level/blocks/obstacles/FireflyJarBlock.h"

#include "level/board/GridOperationsHelper.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(FireflyJarBlock) {
    d.base<Block>().tag(elementType, "fireflyJarBlock");
    d.field("fireFlyPositionVector", &FireflyJarBlock::fireFlyPosition);
}

void FireflyJarBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    isDamageSubCellsFirst = false;
}

bool FireflyJarBlock::canProduceBlock(const BlockModel& model) const {
    // The cast gives null for other kinds of model. createFireFly searches with this same test, so
    // what the jar says it can produce and what it does produce agree.
    return dynamic_cast<const FireflyBlockModel*>(&model);
}

void FireflyJarBlock::onDamage(bool) {
    Block::onDamage(false);
    createFireFly();
}

void FireflyJarBlock::onDestroy(bool isSilent) {
    // Done before the base class runs, because createFireFly gives up without a cellPosition.
    if (!isSilent) createFireFly();
    Block::onDestroy(isSilent);
}

void FireflyJarBlock::createFireFly() {
    if (!cellPosition) return;
    auto firefly = InGameGrid::live()->blockBank().getModelByPredicate(
        [this](const BlockModel& model) { return canProduceBlock(model); });
    GridOperationsHelper::collectFrom(*cellPosition, firefly, fireFlyPosition);
}

}
