/*
 * Gathers its parts from the grid once that is built, listens to their damage and turns it into
 * damage of its own. A hit goes through onChildCompositeBlockDamage, which spends allowance and
 * then calls damage. Destroying the block destroys its parts as well.
 */
#include "level/blocks/special/CompositeBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/InGameGrid.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(CompositeBlock) { d.base<Block>().tag(elementType, "compositionBlock"); }

void CompositeBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    parts_.clear();
    isDamaged_ = false;
    // Old listeners go here. If the grid is already built, findParts runs below before a new one
    // can be added, so callers have to check isInitialized.
    onInitializationComplete.clear();
    compositePartDamageAction.clear();
    auto grid = InGameGrid::live();
    grid->buildComplete.add({this, &CompositeBlock::findParts});
    // This can call the completion hook before a subclass has finished its own setBlockModel.
    if (grid->isBuildComplete()) findParts();
    if (auto session = S::di<AbstractInGameCycleController>())
        session->startStep.add({this, [this] { isDamaged_ = false; }});
}

// All of them or none.
void CompositeBlock::findParts() {
    auto& model = static_cast<const CompositionBlockModel&>(*blockModel);
    if (isInitialized()) return;
    std::vector<Part> parts;
    for (size_t i = 0; i < model.triggerBlocksRows.size(); ++i) {
        auto position = InGameGrid::live()->globalGetCellPositionForced(model.triggerBlocksColumns.at(i),
                                                                        model.triggerBlocksRows[i]);
        auto part = position ? position->block() : nullptr;
        if (!part || !std::ranges::count(model.triggerBlocks, part->blockModel->id)) return;
        parts.push_back({part, model.maxDamagePerBlock.at(i)});
    }
    parts_ = std::move(parts);
    for (auto& part : parts_)
        part.block->damageEventWithCarpet.add({this, &CompositeBlock::onChildCompositeBlockDamage});
    if (isInitialized()) onInitializationCompleteTrigger();
}

void CompositeBlock::onChildCompositeBlockDamage(const Ref<Block>& block, bool makeCarpet) {
    auto part = std::ranges::find(parts_, LifeRef<Block>(block), &Part::block);
    // With an allowance of 2, the third hit on this part is ignored.
    if (part == parts_.end() || part->allowance <= 0) return;
    if (!static_cast<const CompositionBlockModel&>(*blockModel).isOneDamagePerStep()) {
        passOn(*part); // first, as the hit may end this block
        damage(DamageType::Elements, makeCarpet);
    } else if (!std::exchange(isDamaged_, true)) {
        // The first hit of a step costs every part one, not just the part that was hit; startStep
        // opens the next round.
        for (auto& one : parts_) passOn(one);
        damage(DamageType::Elements);
    }
}

void CompositeBlock::passOn(Part& part) { compositePartDamageAction.raise(part.block, --part.allowance); }

void CompositeBlock::destroySelf(bool isSilent) {
    if (destroyed()) return;
    // parts_ is emptied first, so a part that reports damage while it dies finds no entry and
    // can't hit this block again.
    for (auto& part : std::exchange(parts_, {}))
        if (part.block) part.block->destroySelf(isSilent);
    Block::destroySelf(isSilent);
}

}
