/*
 * Once the base has taken the model, this forces one life, whatever life count the model gives,
 * and turns on the damage bypass.
 */
#include "level/blocks/obstacles/PrisonBlock.h"

namespace game {

DESCRIBE(PrisonBlock) {
    d.base<Block>().tag(elementType,
                        "damage on near burst block/ruxa_prison1, damage on near burst block/ruxa_prison2, "
                        "damage on near burst block/ruxa_prison3");
}

void PrisonBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    lifeCount = 1;
    damageBypass_ = true;
}

}
