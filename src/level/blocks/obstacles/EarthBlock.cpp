/*
 * Passes a hit on to the block inside when one life is left, and from then on is also a target
 * whenever that block is.
 */
#include "level/blocks/obstacles/EarthBlock.h"

namespace game {

DESCRIBE(EarthBlock) { d.base<Block>().tag(elementType, "damage on near burst block/earthBlockView"); }

bool EarthBlock::damage(DamageType type, bool makeCarpet, bool isSilent) {
    // Worked out anew for each hit: false with 2 lives, true with 1 if something lies inside.
    damageBypass_ = lifeCount == 1 && decoratedBlock();
    return Block::damage(type, makeCarpet, isSilent);
}

bool EarthBlock::isTarget() const {
    return Block::isTarget() || (lifeCount == 1 && decoratedBlock() && decoratedBlock()->isTarget());
}

}
