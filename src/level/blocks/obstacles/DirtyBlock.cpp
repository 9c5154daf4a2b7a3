/*
 * Listens for damage about to happen and, when a match includes its own position, takes the
 * coloured blocks of that match out of the goals. This has to come before the damage, while those
 * blocks are still in their stacks.
 */
#include "level/blocks/obstacles/DirtyBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/DamagingManager.h"
#include "level/goals/WinConditionGetSomeBlock.h"

namespace game {

DESCRIBE(DirtyBlock) { d.base<Block>().tag(elementType, "colorBlock/dirtyBlockView"); }

void DirtyBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    S::di<DamagingManager>()->onBeforeDamage.add({this, &DirtyBlock::onBeforeDamage});
}

void DirtyBlock::onBeforeDamage(const CellPositions& positions, DamageType type) {
    if (type != DamageType::Match3 || !std::ranges::count(positions, cellPosition)) return;
    // Lets the hit of a match through to the block underneath. Other damage returns above and
    // doesn't set this.
    damageBypass_ = true;
    // Goes through all positions of the match, so one muddy block is enough to spoil the whole of
    // it.
    for (auto& position : positions)
        for (auto& block : position->blockStack()) {
            if (!block->blockModel->isBasicColored()) continue;
            block->setNormalDeath();
            for (auto& goal : S::di<AbstractInGameCycleController>()->currentWinConditions())
                if (auto blocks = std::dynamic_pointer_cast<WinConditionGetSomeBlock>(goal))
                    blocks->removeBlockFromTargets(block);
        }
}

}
