/*
 * One life and damageability are set after the base class has taken the model, so they override
 * its values.
 */
#include "level/blocks/obstacles/AutoCollectingBlock.h"

namespace game {

DESCRIBE(AutoCollectingBlock) { d.base<Block>().tag(elementType, "autoCollectingBlock, appleBlock"); }

void AutoCollectingBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    lifeCount = 1;
    isDamagable = true;
}

}
