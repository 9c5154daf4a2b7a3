/*
 * Flies a rocket to its target and lets it strike there. The target and the work of BonusEffects
 * stay locked from the launch until the hit, or the whole blast of its load, is over. Only then
 * does the rocket destroy itself.
 */
#include "level/blocks/bonus/HelperBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/board/DamagingManager.h"

namespace game {

DESCRIBE(HelperBlock) { d.base<Block>().tag(elementType, "helperBlock"); }

// A new model clears all that was set for a flight, so startCellPos, load and isStray have to be
// set after it.
void HelperBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    isDamagable = damageBypass_ = false;
    startCellPos = nullptr;
    load = nullptr;
    isStray = false;
}

Steplet HelperBlock::startEffect(Ref<CellPosition> target) {
    auto effects = S::di<BonusEffects>();
    Lock stay = target->lock(), work = effects->startWork();
    Vec3 from = node()->position();
    double seconds = effects->flightTime(from, *target);
    effects->projectileLaunched.raise(
        {Projectile::Kind::rocket, from, target, seconds, load ? load->view : "", isStray});
    node()->setLocalScale({}); // whoever heard that shows the flight
    co_yield Seconds{seconds};
    // Read on landing, so a carpet that was laid at the start during the flight counts too.
    // startCellPos must be set by then.
    bool makeCarpet = startCellPos->containsCell(CarpetCellModel::carpetView);
    if (load) {
        Steplet blast = effects->blast(
            target,
            {.radius = load->blastRadius, .look = load->blast, .isCombo = true, .laysMat = makeCarpet});
        co_yield blast;
    } else {
        S::di<DamagingManager>()->damageCellPositions({target}, DamageType::Elements,
                                                      {.makeCarpet = makeCarpet});
    }
    destroySelf(true);
}

}
