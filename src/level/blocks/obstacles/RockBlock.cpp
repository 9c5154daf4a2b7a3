/*
 * Filters hits by type while two or more lives are left, and sets the near-burst flag from the
 * lives.
 */
#include "level/blocks/obstacles/RockBlock.h"

namespace game {

DESCRIBE(RockBlock) { d.base<Block>().tag(elementType, "rockBlock"); }

void RockBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    isDamageOnNearBurst_ = lifeCount < 2;
}

bool RockBlock::damage(DamageType type, bool makeCarpet, bool isSilent) {
    if (lifeCount >= 2 && !(type & (DamageType::Boost | DamageType::Elements | DamageType::Combo)))
        return false;
    // Tested before the hit lands: 2 lives now turn it on for the one left.
    isDamageOnNearBurst_ = lifeCount > 1;
    return Block::damage(type, makeCarpet, isSilent);
}

}
