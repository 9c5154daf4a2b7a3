/*
 * The first destroySelf marks the block and hands it to BonusEffects; from then on damage is
 * refused, and further calls that aren't silent do nothing.
 */
#include "level/blocks/bonus/MagicCandyBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"

namespace game {

DESCRIBE(MagicCandyBlock) { d.base<Block>(); }

void MagicCandyBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    lifeCount = blockModel->startingLifeCount;
    isDamagable = lifeCount > 0;
    isDoubleTapDamaged = true;
    // With the marks cleared, a block that is given a new model can go off again.
    wasAttemptToDestroySelf_ = isInCombo_ = false;
}

bool MagicCandyBlock::damage(DamageType type, bool makeCarpet, bool isSilent) {
    return !wasAttemptToDestroySelf_ && Block::damage(type, makeCarpet, isSilent);
}

void MagicCandyBlock::destroySelf(bool isSilent) {
    auto effects = S::di<BonusEffects>();
    // Without a position or effects there is nothing to blast from, so it dies plainly.
    if (isSilent || isInCombo_ || !cellPosition || !effects) return Block::destroySelf(isSilent);
    if (!std::exchange(wasAttemptToDestroySelf_, true)) effects->explode(this);
}

}
