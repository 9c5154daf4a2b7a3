/*
 * Has the bonus effects roll out from the block's position before the base class announces the
 * death; a silent death, a missing position or a scene without effects skips this.
 */
#include "level/blocks/special/TowelRollBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"

namespace game {

DESCRIBE(TowelRollBlock) { d.base<Block>().tag(elementType, "towelRollBlock"); }

void TowelRollBlock::onDestroy(bool isSilent) {
    if (auto effects = S::di<BonusEffects>(); !isSilent && cellPosition && effects)
        effects->rollOut(cellPosition);
    Block::onDestroy(isSilent);
}

}
