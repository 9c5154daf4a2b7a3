#include "level/blocks/special/BigFireworkBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/base/DamagingManager.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(BigFireworkBlock) { d.base<CompositeBlock>(); }

namespace {

Steplet explode(Ref<BonusEffects> effects, Ref<CellPosition> centre) {
    Lock stay = centre->lock();
    co_yield Seconds{1};
    co_yield effects->Blast(centre, -1, effects->ringDelay);
}

}

void BigFireworkBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    CompositeBlock::setBlockModel(std::move(model));
    peaces_.clear();
    for (int linkBit : static_cast<const BigFireworkBlockModel&>(*blockModel).PeaceCollors)
        peaces_.push_back({linkBit, false});
    S::DI<DamagingManager>()->OnBeforeDamage.add({this, &BigFireworkBlock::OnBeforeDamageListener});
}

void BigFireworkBlock::OnInitializationCompleteTrigger() {
    for (auto& part : CompositionBlocks()) {
        part.block->isDamagable = false;
        part.block->damageTypeEventHandler.add({this, &BigFireworkBlock::DamageTypeEventHandler});
    }
    CompositeBlock::OnInitializationCompleteTrigger();
}

bool BigFireworkBlock::IsLinkBittAvailable(int linkBit) const {
    return std::ranges::any_of(peaces_,
                               [&](auto& peace) { return peace.linkBit == linkBit && !peace.isActive; });
}

void BigFireworkBlock::OnBeforeDamageListener(const CellPositions& positions, DamageType type) {
    damagingLinkBit_ = 0;
    if (!(type & (DamageType::Match3 | DamageType::Combo))) return;
    for (auto& position : positions) {
        auto block = position->block();
        bool isBeside = std::ranges::any_of(CompositionBlocks(), [&](auto& part) {
            return part.block && part.block->cellPosition->IsOrthogonalNeighbourOf(*position);
        });
        if (!isBeside || !block || (type == DamageType::Combo && !block->IsLinkbitComboDamage)) continue;
        damagingLinkBit_ = block->linkBit();
        return;
    }
}

void BigFireworkBlock::DamageTypeEventHandler(const Ref<Block>&, DamageType type) {
    if (!(type & (DamageType::Match3 | DamageType::Combo)) || !IsLinkBittAvailable(damagingLinkBit_)) return;
    std::ranges::find_if(peaces_, [this](auto& peace) {
        return peace.linkBit == damagingLinkBit_ && !peace.isActive;
    })->isActive = true;
    OnBlockDataChanged();
    auto effects = S::DI<BonusEffects>();
    auto centre = cellPosition;
    bool isLast = lifeCount <= 1;
    Block::damage(DamageType::Elements);
    if (isLast) effects->startSteplet(explode(effects, centre));
}

}
