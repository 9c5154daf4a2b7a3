/*
 * Carries out one combo from two neighbouring positions. The constructor gathers the targets if
 * the rule asks for rays, and activate then starts run as a steplet of BonusEffects. That one
 * locks everything and either damages the two where they stand, joins them in a blast with or
 * without rockets, or hands over to reachAll, which sends a reach to each target.
 */
#include "level/blocks/bonus/CommonShuffleCombo.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BaseShuffleComboFactoryController.h"
#include "level/blocks/bonus/InGameHelperBlockController.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/DamagingManager.h"

namespace game {

// The rule is kept by reference, so it has to outlive the combo. For rays the other position must
// still hold its block here.
CommonShuffleCombo::CommonShuffleCombo(const ComboRule& rule, Ref<CellPosition> targetCellPos,
                                       Ref<CellPosition> otherCellPos)
    : rule_(rule), targetCellPos_(std::move(targetCellPos)), otherCellPos_(std::move(otherCellPos)),
      effects_(S::di<BonusEffects>()) {
    if (rule_.effect != ComboEffectType::rays) return;
    auto& other = *otherCellPos_->block();
    if (rule_.other != "colour") {
        becomes_ = other.blockModel;
        targets_ = BaseShuffleComboFactoryController::plainColour(true);
    } else {
        for (auto& position : InGameGrid::live()->currentSector().unlockedCellPositionList())
            if (position->block() && position->block()->willLink(other)) targets_.push_back(position);
    }
    // The other position is a target even if it is locked or its block is not a plain one.
    if (!std::ranges::count(targets_, otherCellPos_)) targets_.push_back(otherCellPos_);
    // The nearest come first, as reachAll sends the rays in this order.
    std::ranges::stable_sort(targets_, {}, [&](auto& position) {
        return (position->node()->position() - targetCellPos_->node()->position()).length();
    });
}

void CommonShuffleCombo::removeCellPositions(const CellPositions& positions) {
    std::erase_if(targets_, [&](auto& target) { return std::ranges::count(positions, target) > 0; });
}

void CommonShuffleCombo::activate() { effects_->startSteplet(run()); }

Steplet CommonShuffleCombo::run() {
    Lock work = effects_->startWork();
    auto locks = lockAll({targetCellPos_, otherCellPos_});
    auto targetLocks = lockAll(targets_);
    // These two effects end here, and comboCompleted is not raised for them.
    if (!isOfTwo()) {
        auto damaging = S::di<DamagingManager>();
        damaging->damageCellPositions({targetCellPos_}, DamageType::Combo);
        if (rule_.effect == ComboEffectType::both)
            damaging->damageCellPositions({otherCellPos_}, DamageType::Boost);
        co_return;
    }
    auto stronger = targetCellPos_->block()->blockModel, other = otherCellPos_->block()->blockModel;
    if (other->rank > stronger->rank) stronger = other; // another blast may take them before they join
    targetCellPos_->block()->isKindaCollapsing = true;
    bool shoots = rule_.effect == ComboEffectType::rays;
    // For rays this makes 0.1 + 1 + 0.4 = 1.5 seconds, which is when reachAll has let the last ray
    // land.
    effects_->comboStarted.raise(targetCellPos_, otherCellPos_,
                                 shoots ? aim + spawnDuration + projectileFlightTime : stillness);
    co_yield Seconds{shoots ? aim : stillness};
    if (shoots) {
        co_yield reachAll();
    } else {
        consume(*targetCellPos_);
        consume(*otherCellPos_);
        double delay = rule_.radius < 0 ? waveDelay : effects_->ringDelay;
        Blast joined{.radius = rule_.radius, .look = stronger->blast, .isCombo = true};
        // With rockets the blast at the centre is a small one without a look, and the rule's
        // radius only decides whether the rockets carry the stronger bonus. This replaces the
        // whole struct, so laysMat has to be set afterwards.
        if (rule_.rockets) joined = {.radius = 1};
        joined.laysMat = laysMat();
        auto blast = effects_->blast(targetCellPos_, joined, delay);
        auto rockets = S::di<InGameHelperBlockController>();
        for (int i = 0; i < rule_.rockets; ++i) {
            rockets->sendRocket(targetCellPos_, rule_.radius ? stronger : nullptr);
            co_yield Seconds{delay};
        }
        // Keeps the locks and the work until the blast is over, even when the last rocket left
        // long before.
        co_yield blast;
    }
    comboCompleted.raise();
}

// The rays share spawnDuration, however many they are: 20 targets are reached for 0.05 seconds
// apart. The wait after the loop is for the last ray's flight.
Steplet CommonShuffleCombo::reachAll() {
    for (auto& target : targets_) {
        effects_->startSteplet(reach(target));
        co_yield Seconds{spawnDuration / double(targets_.size())};
    }
    co_yield Seconds{projectileFlightTime};
    consume(*targetCellPos_);
    auto damaging = S::di<DamagingManager>();
    DamageOptions options;
    // Set only when there is a mat, so that otherwise the default of the options holds.
    if (laysMat()) options.makeCarpet = true;
    if (!becomes_) {
        co_yield damaging->damageCellPositions(targets_, DamageType::Combo, options);
        co_return;
    }
    // The new bonuses go off one by one, 0.09 seconds apart, so an earlier one may already have
    // set off or removed a later one.
    for (auto& target : targets_) {
        if (!target->block() || target->block()->blockModel != becomes_) continue; // another took it along
        damaging->damageCellPositions({target}, DamageType::Combo, options);
        co_yield Seconds{burstDelay};
    }
}

Steplet CommonShuffleCombo::reach(Ref<CellPosition> position) {
    effects_->projectileLaunched.raise(
        {Projectile::Kind::ray, targetCellPos_->node()->position(), position, projectileFlightTime});
    co_yield Seconds{projectileFlightTime};
    auto block = position->block();
    // Looked at only after the flight, as the block may have changed by then. The other bonus of
    // the combo is a target too but is not plain, so it stays as it is and goes off with the new
    // ones.
    if (!becomes_ || !block || !block->blockModel->isBasicColored()) co_return;
    block->destroySelf();
    auto bonus = S::di<BlockFactoryController>()->createBlock(becomes_);
    position->setBlock(bonus);
    bonus->onGenerated();
}

bool CommonShuffleCombo::laysMat() const {
    return targetCellPos_->canUseCarpetFrom() || otherCellPos_->canUseCarpetFrom();
}

// The bonus has gone into the combo.
void CommonShuffleCombo::consume(CellPosition& position) {
    auto block = position.block();
    if (!block) return;
    if (auto bonus = block.as<MagicCandyBlock>()) bonus->prepareForCombo();
    block->destroySelf();
}

}
