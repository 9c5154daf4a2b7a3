/*
 * Plays out what bonuses do to the board as steplets that run on the game's time. Each steplet
 * locks the positions it will reach and keeps the locks as its own locals, so they last over the
 * waits. An event that tells of a blast, a flight or a towel carries what is needed to show it,
 * while the board itself changes here. Both explode and blast end in damageWaves, which takes a
 * list of waves, the centre or the nearest first, and damages one after the other.
 */
#include "level/blocks/bonus/BonusEffects.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "engine/scene/Time.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/DamagingManager.h"
#include "level/collapse/CollapseSolver.h"
#include "level/generation/BlockSetter.h"

namespace game {

DESCRIBE(BonusEffects) {
    d.base<Scriptlet>();
    d.field("fuse", &BonusEffects::fuse);
    d.field("ringDelay", &BonusEffects::ringDelay);
    d.field("repulsionDuration", &BonusEffects::repulsionDuration);
    d.field("repulsionForce", &BonusEffects::repulsionForce);
    d.field("velocity", &BonusEffects::velocity);
    d.field("rollVelocity", &BonusEffects::rollVelocity);
}

// Who skips the show of a won level sees no more of it.
void BonusEffects::onStart() {
    auto session = S::di<AbstractInGameCycleController>();
    session->currentGameResultChangeEventHandler.add({this, [this](GameResult, GameResult result) {
                                                          // This also ends what other classes have started on
                                                          // this object, such as the run of a
                                                          // CommonShuffleCombo, so nothing that waits for the
                                                          // end of such a steplet may rely on it after a win.
                                                          if (result == GameResult::win) stopAllSteplets();
                                                      }});
}

// Sorts the positions by the longer of their two offsets, so a ring is a square: an offset of (2,
// -1) has distance 2 and goes into rings[1]. The centre has distance 0 and is left out. The result
// can be shorter than the radius where the board ends sooner.
std::vector<CellPositions> BonusEffects::rings(const CellPosition& centre, int radius, bool isSquare) {
    auto& sector = InGameGrid::live()->currentSector();
    // A square starts from the whole sector and is cut to its radius in the loop below. Otherwise
    // the sector chooses the positions itself.
    auto positions = radius < 0 || isSquare ? sector.allCellPositionList()
                                            : sector.getCellPositionInRadius(centre, radius, true);
    std::vector<CellPositions> rings;
    for (auto& position : positions) {
        IntVector2 way = IntVector2(*position) - IntVector2(centre);
        size_t distance = size_t(std::max(std::abs(way.x), std::abs(way.y)));
        if (!distance || !position->hasCell() || (radius >= 0 && distance > size_t(radius))) continue;
        // The list only grows. A distance at which there is no cell stays as an empty ring, so the
        // rings beyond it keep their index and their time.
        rings.resize(std::max(rings.size(), distance));
        rings[distance - 1].push_back(position);
    }
    return rings;
}

void BonusEffects::explode(LifeRef<MagicCandyBlock> bonus) { startSteplet(runExplosion(std::move(bonus))); }

// The waves are worked out and locked before the fuse burns, so what falls meanwhile can't change
// where the bonus strikes. The work lock keeps isAtWork true until the last wave is through.
Steplet BonusEffects::runExplosion(LifeRef<MagicCandyBlock> bonus) {
    auto centre = bonus->cellPosition;
    Lock stay = centre->lock(), work = startWork();
    auto waves = bonus->getAffectedCellPositions(*centre);
    std::vector<std::vector<Lock>> reserved;
    for (auto& wave : waves) reserved.push_back(lockAll(wave));
    preDestroyStarted.raise(bonus);
    co_yield Seconds{bonus->burningTime() ? bonus->burningTime() : fuse};
    // The bonus may have been taken away while the fuse burnt. Then nothing goes off, and the
    // locks go with the steplet.
    if (!bonus) co_return;
    auto& model = *bonus->blockModel;
    auto blast = startSteplet(
        damageWaves(std::move(waves), model.blastDelays, centre->canUseCarpetFrom(), bonus->deathColor));
    // These steps still read the bonus, so they come before it is destroyed.
    bonus->applyDelayedDamageEffects();
    if (bonus->radius()) blastStarted.raise({centre->node()->position(), bonus->radius(), model.blast});
    bonus->destroySelfForced();
    // damageWaves holds locks of its own on the same waves, so these are no longer needed. The
    // centre stays locked until the blast has ended.
    reserved.clear();
    co_yield blast;
}

StartedSteplet BonusEffects::blast(Ref<CellPosition> centre, Blast blast, double secondsPerRing) {
    // The local variable hides the method of the same name, hence the full name here.
    auto rings = BonusEffects::rings(*centre, blast.radius);
    // Has to be read before the radius is replaced by the number of rings found. With -1 and the
    // farthest cell 5 away, the event says takesAll and a radius of 5.
    blast.takesAll = blast.radius < 0;
    blast.place = centre->node()->position();
    blast.radius = int(rings.size());
    blastStarted.raise(blast);
    // The centre joins after the rings have been counted, as a wave of its own. With a radius of 2
    // and the usual delay the waves go out at 0, 0.06 and 0.12 seconds.
    rings.insert(rings.begin(), {centre});
    int deathColor = Random::shared().range(0, std::numeric_limits<int>::max());
    return startSteplet(damageWaves(std::move(rings), {secondsPerRing ? secondsPerRing : ringDelay},
                                    blast.laysMat || centre->canUseCarpetFrom(), deathColor));
}

// Nothing falls into the crater before the last wave has gone out.
Steplet BonusEffects::damageWaves(std::vector<CellPositions> waves, std::vector<double> delays,
                                  bool makeCarpet, int deathColor) {
    // Without any entry, delays.size() - 1 below would wrap round to a huge index.
    if (delays.empty()) delays = {ringDelay};
    std::vector<std::vector<Lock>> locks;
    for (auto& wave : waves) locks.push_back(lockAll(wave));
    auto damaging = S::di<DamagingManager>();
    for (size_t i = 0; i < waves.size(); ++i) {
        // The whole blast shares one number, which is written while the blocks still stand.
        for (auto& position : waves[i])
            if (auto& block = position->block()) block->deathColor = deathColor;
        damaging->damageCellPositions(waves[i], DamageType::Elements, {.makeCarpet = makeCarpet});
        // With delays of 0.1 and 0.06 and four waves the waits are 0.1, 0.06, 0.06 and 0.06. The
        // wait after the last wave keeps the locks for that much longer.
        co_yield Seconds{delays[std::min(i, delays.size() - 1)]}; // the last one goes on
    }
}

// Each position must hold a block. The blocks count as collapsing from the start, though those of
// ring 2 leap only after 0.12 seconds and are handed to the solver after 0.26.
Steplet BonusEffects::runThrowUp(CellPositions positions, int ring) {
    auto locks = lockAll(positions);
    double delay = ringDelay * ring;
    Vec3 top{0, repulsionForce * InGameGrid::live()->cellHeight, 0};
    std::vector<LifeRef<Block>> blocks;
    for (auto& position : positions) {
        auto& block = blocks.emplace_back(position->block());
        block->setIsCollapsing(true);
        Tween::moveLocal(block->node(), top, repulsionDuration).delay(delay).ease(Ease::OutQuad);
    }
    co_yield Seconds{delay + repulsionDuration};
    // The solver must not find the positions still held by this steplet. Blocks that were
    // destroyed during the leap are passed over.
    locks.clear();
    auto solver = S::di<AbstractInGameCycleController>()->collapseSolver();
    for (auto& block : blocks)
        if (block) solver->externalOnBlockFell(block);
}

// At a velocity of 6, a way of 3 units takes 0.5 seconds. One of 1 unit is slowed down to 0.4, and
// one of 9 units is cut from 1.5 to 0.9.
double BonusEffects::flightTime(Vec3 from, const CellPosition& target) const {
    double seconds = double((target.node()->position() - from).length() / velocity);
    return std::clamp(seconds, shortestFlight, longestFlight);
}

// With covers the block is on the board before the flight and travels along in the event. With
// replaces it is made on landing, and the event has only its view. In both cases onGenerated waits
// for the landing.
Steplet BonusEffects::runCarry(Vec3 from, Ref<CellPosition> target, std::shared_ptr<const BlockModel> model,
                               Landing landing) {
    Lock stay = target->lock();
    double seconds = flightTime(from, *target);
    auto create = [&] { return S::di<BlockFactoryController>()->createBlock(model); };
    LifeRef<Block> block;
    // What covers another one lies on it at once, so that nothing takes that one away before it lands.
    if (landing == Landing::covers) BlockSetter::addBlockOnTop({block = create()}, *target);
    projectileLaunched.raise({Projectile::Kind::block, from, target, seconds, model->view, false, block});
    co_yield Seconds{seconds};
    if (landing == Landing::replaces) {
        // The damage comes first, and the new block then goes in beneath whatever has survived it.
        if (target->block()) target->damage(DamageType::BlockOnly);
        BlockSetter::addBlockUnderBottom({block = create()}, *target);
    }
    if (block) block->onGenerated();
}

// Places without a position are skipped and don't end the way, so a towel rolls on over gaps. The
// index of the way is also the direction that tryGenerateCarpet gets, so the order of the array
// matters.
void BonusEffects::rollOut(const Ref<CellPosition>& centre) {
    static constexpr IntVector2 ways[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
    auto& sector = InGameGrid::live()->currentSector();
    for (int direction = 0; direction < 4; ++direction) {
        CellPositions way{centre};
        IntVector2 place = sector.toLocal(*centre);
        for (int i = 0; i < std::max(sector.width(), sector.height()); ++i) {
            place = place + ways[direction];
            if (auto position = sector.getCellPositionForced(place)) way.push_back(position);
        }
        // A way that has only the centre has no length, and rollTowel divides by the length.
        if (way.size() > 1) startSteplet(rollTowel(std::move(way), direction));
    }
}

// A position's turn comes by its share of the whole distance. On a way of 10 units at a velocity
// of 5, which takes 2 seconds, a position 2.5 units along is hit after 0.5. The time is measured
// from the start, so late frames don't add up.
Steplet BonusEffects::rollTowel(CellPositions way, int direction) {
    auto locks = lockAll(way);
    Vec3 from = way.front()->node()->position(), to = way.back()->node()->position();
    double start = Time::now(), seconds = double((to - from).length() / rollVelocity);
    towelStarted.raise({from, to, seconds});
    for (auto& position : way) {
        double share = double((position->node()->position() - from).length() / (to - from).length());
        while (Time::now() < start + share * seconds) co_yield nullptr;
        position->tryGenerateCarpet(direction);
        S::di<DamagingManager>()->damageCellPositions({position}, DamageType::Another, {.makeCarpet = true});
    }
}

}
