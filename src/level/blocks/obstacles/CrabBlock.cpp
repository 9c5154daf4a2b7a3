/*
 * Takes a step off both speed limits before the base class handles a hit.
 */
#include "level/blocks/obstacles/CrabBlock.h"

namespace game {

DESCRIBE(CrabBlock) { d.base<IterationMovableBlock>().tag(elementType, "crabBlock"); }

void CrabBlock::onDamage(bool) {
    slowDown();
    IterationMovableBlock::onDamage(false);
}

}
