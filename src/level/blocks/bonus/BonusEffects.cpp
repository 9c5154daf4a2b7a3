#include "level/blocks/bonus/BonusEffects.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "level/blocks/base/DamagingManager.h"

namespace game {

DESCRIBE(BonusEffects) {
    d.base<Scriptlet>();
    d.field("fuse", &BonusEffects::fuse);
    d.field("ringDelay", &BonusEffects::ringDelay);
    d.field("velocity", &BonusEffects::velocity);
}

std::vector<CellPositions> BonusEffects::Rings(const CellPosition& centre, int radius) {
    auto& sector = InGameGrid::Live()->currentSector();
    auto positions =
        radius < 0 ? sector.allCellPositionList() : sector.GetCellPositionInRadius(centre, radius, true);
    std::vector<CellPositions> rings;
    for (auto& position : positions) {
        IntVector2 way = IntVector2(*position) - IntVector2(centre);
        size_t distance = size_t(std::max(std::abs(way.x), std::abs(way.y)));
        if (!distance || !position->HasCell()) continue;
        rings.resize(std::max(rings.size(), distance));
        rings[distance - 1].push_back(position);
    }
    return rings;
}

void BonusEffects::Explode(LifeRef<MagicCandyBlock> bonus) { startSteplet(explode(std::move(bonus))); }

Steplet BonusEffects::explode(LifeRef<MagicCandyBlock> bonus) {
    auto centre = bonus->cellPosition;
    Lock stay = centre->lock();
    PreDestroyStarted.raise(bonus);
    co_yield Seconds{fuse};
    if (!bonus) co_return;
    auto waves = bonus->GetAffectedCellPositions(*centre);
    auto blast = startSteplet(damageWaves(std::move(waves), ringDelay, centre->CanUseCarpetFrom()));
    BlastStarted.raise(centre->node()->position(), bonus->Radius());
    bonus->ApplyDelayedDamageEffects();
    bonus->DestroySelfForced();
    co_yield blast;
}

Steplet BonusEffects::Blast(Ref<CellPosition> centre, int radius, double secondsPerRing) {
    auto rings = Rings(*centre, radius);
    BlastStarted.raise(centre->node()->position(), int(rings.size()));
    rings.insert(rings.begin(), {centre});
    return startSteplet(damageWaves(std::move(rings), secondsPerRing, centre->CanUseCarpetFrom()));
}

// Nothing falls into the crater before the last wave has gone out.
Steplet BonusEffects::damageWaves(std::vector<CellPositions> waves, double delay, bool makeCarpet) {
    std::vector<std::vector<Lock>> locks;
    for (auto& wave : waves) locks.push_back(lockAll(wave));
    auto damaging = S::DI<DamagingManager>();
    for (auto& wave : waves) {
        damaging->DamageCellPositions(wave, DamageType::Elements, {.makeCarpet = makeCarpet});
        co_yield Seconds{delay};
    }
}

Steplet BonusEffects::rocket(Vec3 from, int radius) {
    auto target = GetTargetPosition();
    if (!target) co_return;
    Lock stay = target->lock();
    double seconds = double((target->node()->position() - from).length() / velocity);
    seconds = std::clamp(seconds, shortestFlight, longestFlight);
    ProjectileLaunched.raise({from, target, seconds, "fireworkBlockView"});
    co_yield Seconds{seconds};
    if (radius)
        co_yield Blast(target, radius, ringDelay);
    else
        S::DI<DamagingManager>()->DamageCellPositions({target}, DamageType::Elements);
}

Ref<CellPosition> BonusEffects::GetTargetPosition() const {
    static const std::set<std::string_view> forbiddenBlockViews{"rockBlockView1", "rockBlockView2",
                                                                "rockBlockView3", "movesChangeBlockView"};
    CellPositions wanted, others;
    for (auto& position : InGameGrid::Live()->currentSector().UnlockedCellPositionList()) {
        auto& block = position->block();
        if (!position->IsDamageable() || (block && forbiddenBlockViews.contains(block->blockModel->View)))
            continue;
        (isWanted && isWanted(*position) ? wanted : others).push_back(position);
    }
    auto& candidates = wanted.empty() ? others : wanted;
    if (candidates.empty()) return {};
    return candidates[size_t(Random::shared().range(0, int(candidates.size())))];
}

}
