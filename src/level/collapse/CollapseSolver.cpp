/*
 * Moves blocks down the board frame by frame. onFrame first lets startFalls find a block for empty
 * positions, from the straight way, a generator or the side, and then advance moves what is in
 * falling_. A block that hops belongs to its new position at once; its picture lags behind as a
 * local offset that shrinks to zero. On arrival it hops on if the next position is free, and
 * otherwise land ends the fall. The routes in ways_ are those of one sector, and findWays rebuilds
 * them when the sector changes. Until init has set the grid, onFrame does nothing.
 */
#include "level/collapse/CollapseSolver.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Time.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/TeleportInCell.h"
#include "level/generation/BlockSetter.h"

namespace game {

DESCRIBE(CollapseSolver) { d.base<Scriptlet>(); }

namespace {

bool isFree(const CellPosition& position) { return !position.block() && !position.isLock(); }

bool canLeave(const CellPosition& position) {
    auto& block = position.block();
    return block && !position.isLock() && !block->isCollapsing() && !block->isKindaCollapsing &&
           block->dynamic();
}

// Over the void a block vanishes. `share` is that of the way behind it.
float sizeOverVoid(float share) {
    // Full size up to 0.1 of the way, half at 0.2, gone from 0.3 to 0.8, half again at 0.9 and
    // full on arrival.
    return std::clamp(share < 0.5f ? (0.3f - share) / 0.2f : (share - 0.8f) / 0.2f, 0.f, 1.f);
}

bool isExhausted(const CellPosition& entry, const GridSector& sector) {
    auto& exit = entry.teleportIn->outCellPos;
    // An exit that has passed as many blocks as the sector has places counts as spent: 81 in a
    // sector of 9 by 9.
    return exit->teleportOut && exit->teleportOut->portedBlockCount >= sector.width() * sector.height();
}

}

void CollapseSolver::init(Ref<InGameGrid> grid) {
    grid_ = std::move(grid);
    generation_ = std::make_unique<BlockGeneratorCellStrategy>(*grid_);
    params_ = CollapseTweenParams::instance();
    auto session = S::di<AbstractInGameCycleController>();
    session->finishStepEvent.add({this, &CollapseSolver::onFinishStep});
    session->currentGameResultChangeEventHandler.add({this, &CollapseSolver::onResult});
}

void CollapseSolver::onResult(GameResult, GameResult result) {
    if (result == GameResult::preWin) generation_->tweakRulesToGenerateAllColors();
}

// Blocks may go in circles through teleports, but not for ever.
void CollapseSolver::onFinishStep(UserIntervention) {
    for (auto& position : ways_.order())
        if (position->teleportOut) position->teleportOut->flush();
}

void CollapseSolver::onFrame() {
    if (!grid_ || pause_.isLocked()) return;
    float seconds = float(Time::delta());
    if (seconds <= 0) return;
    startFalls();
    std::vector<Falling> moving;
    moving.swap(falling_); // landing may start others
    for (auto& falling : moving)
        if (falling.block && advance(falling, seconds)) falling_.push_back(falling);
}

void CollapseSolver::findWays() {
    int previous = ways_.sectorID();
    grid_->assignDirections();
    ways_ = FallWays(*grid_, *generation_);
    for (auto& position : ways_.order()) {
        if (position->teleportIn) position->teleportIn->rotateByGravity();
        if (position->teleportOut) position->teleportOut->rotateByGravity();
    }
    if (previous < 0 || previous == ways_.sectorID()) return;
    freeSince_.clear();
    // The offsets belong to ways of the old sector, so what still falls is put down in its
    // position. The list is emptied first because landing may add to it.
    for (auto& falling : std::exchange(falling_, {}))
        if (falling.block) land(*falling.block);
    generation_->getQueuesFromPreviousSector(grid_->sectors()[size_t(previous)]);
}

void CollapseSolver::startFalls() {
    if (!ways_.areOf(grid_->currentSector())) findWays();
    isUnsettled_ = false;
    for (auto& position : ways_.order()) {
        if (position->block()) {
            freeSince_.erase(position.get());
            continue;
        }
        // An entry that exists keeps its time, so the delay in isReady runs from when the position
        // was first seen empty.
        freeSince_.try_emplace(position.get(), Time::now());
        // The order is the priority: the straight way, then the generator, then a slide. The first
        // that answers true keeps the later ones from being asked.
        if (position->isLock() || fillFrom(*position) || generateInto(*position) || fillFromAside(*position))
            isUnsettled_ = true;
    }
}

// Follows the way up past empty positions until a block, a generator or a spent teleport decides.
// The bound ends it where teleports close the way into a ring.
bool CollapseSolver::isSomethingFallingLinear(const CellPosition& target) const {
    auto* way = &ways_[target];
    for (size_t steps = ways_.order().size(); steps > 0; --steps) {
        if (!way->from) return way->generator && generation_->willGenerate(*way->generator);
        auto& source = *way->from;
        if (source.teleportIn && isExhausted(source, grid_->currentSector())) return false;
        if (source.block()) return source.block()->dynamic();
        way = &ways_[source];
    }
    return false;
}

bool CollapseSolver::isReady(const CellPosition& target) const {
    // at() throws for a position without an entry, so startFalls must have recorded the target
    // first.
    return Time::now() - freeSince_.at(&target) >= params_->fallingDelay;
}

// What can still fall in its own direction does so first.
bool CollapseSolver::hasOtherWay(const CellPosition& source, const CellPosition& target) const {
    auto* to = ways_[source].to;
    return to && to != &target && isFree(*to) && isSomethingFallingLinear(*to);
}

// Each of these is true when a block comes or will come.
bool CollapseSolver::fillFrom(CellPosition& target) {
    auto* source = ways_[target].from;
    if (!source || !isSomethingFallingLinear(target)) return false;
    if (canLeave(*source) && isReady(target) && !hasOtherWay(*source, target)) start(*source, target);
    // True even when the source cannot leave yet: the target waits, and no block slides in ahead
    // of the one that falls straight.
    return true;
}

bool CollapseSolver::generateInto(CellPosition& target) {
    auto& way = ways_[target];
    if (!way.generator || way.from) return false;
    if (refillChooser && refillChooser->isChoosing(*way.generator)) return true;
    auto stack = generation_->compositeBlockModelStack(*way.generator);
    // An empty roll is tried again in the next frame; once willGenerate gives up, a slide may fill
    // the place.
    if (stack.empty()) return generation_->willGenerate(*way.generator);
    auto factory = S::di<BlockFactoryController>();
    for (size_t i = stack.size(); i-- > 0;) // the outermost first
        BlockSetter::addBlockUnderBottom({factory->createBlock(grid_->blockBank().getModelById(stack[i]))},
                                         target);
    auto block = target.block();
    if (!block) return false;
    IntVector2 back = gravityToSearchDir[int(target.gravityDir)];
    block->node()->setLocalPosition({float(back.x) * grid_->cellWidth, float(back.y) * grid_->cellHeight, 0});
    // As fast as the one before it, so that a full column streams in.
    float speed = params_->startSpeed;
    // Looks for a block in the position that target feeds: if that falls at 6 and startSpeed is 2,
    // the new one starts at 6.
    for (auto& other : falling_)
        if (other.block && other.block->cellPosition && ways_[*other.block->cellPosition].from == &target)
            speed = std::max(speed, other.speed);
    block->setIsCollapsing(true);
    falling_.push_back({block, speed});
    block->onGenerated();
    block->onFall();
    way.generator->blockGenerateEvent.raise();
    if (refillChooser) refillChooser->onDropped(*way.generator, stack);
    return true;
}

bool CollapseSolver::fillFromAside(CellPosition& target) {
    auto& sector = grid_->currentSector();
    // For up {0, 1} the side is {1, 0}, which gives the diagonals {-1, 1} and {1, 1}.
    IntVector2 up = gravityToSearchDir[int(target.gravityDir)], side{up.y, up.x};
    IntVector2 left = up - side, right = up + side;
    for (IntVector2 step : {up, isLeftNext_ ? left : right, isLeftNext_ ? right : left}) {
        auto source = sector.getCellPositionForced(sector.toLocal(target) + step);
        if (!FallWays::takesPart(source) || !source->block() || !source->block()->dynamic()) continue;
        // From above only where blocks come through a teleport else.
        bool isOpen = step == up
                          ? target.teleportOut && !source->teleportIn && !source->blockedByWall(target) &&
                                source->gravityDir == target.gravityDir
                          : params_->diagonalFall && FallWays::canSlide(*source, target);
        if (!isOpen) continue;
        if (canLeave(*source) && isReady(target) && !hasOtherWay(*source, target)) {
            // After a slide the other side is asked first, so that two full sides feed a hole in
            // turn.
            if (step != up) isLeftNext_ = !isLeftNext_;
            start(*source, target);
        }
        return true;
    }
    return false;
}

void CollapseSolver::start(CellPosition& from, CellPosition& to) {
    Falling falling{from.block(), params_->startSpeed};
    // When teleportBlock takes the block over, advance leaves it alone until onTeleported comes.
    // Otherwise the block hops like the rest.
    falling.isInTeleport =
        from.teleportIn && from.teleportIn->outCellPos == &to &&
        grid_->teleportBlock(from, to, params_->teleportTime, {this, &CollapseSolver::onTeleported});
    if (!falling.isInTeleport) hop(falling, from, to);
    falling.block->setIsCollapsing(true);
    falling.block->onFall();
    falling_.push_back(falling);
}

void CollapseSolver::onTeleported(const Ref<Block>& block) {
    for (auto& falling : falling_)
        if (falling.block == LifeRef<Block>(block)) falling.isInTeleport = false;
}

// Into the next position, while its picture stays where it is.
void CollapseSolver::hop(Falling& falling, CellPosition& from, CellPosition& to) {
    auto block = from.setBlock(nullptr);
    // The place is kept across the change of position and put back, so that the local offset
    // becomes the way still to go.
    Vec3 place = block->node()->position();
    to.setBlock(block);
    block->node()->setPosition(place);
    auto& way = ways_[to];
    // Only the straight way over the void changes the size; for a slide voidWay is 0.
    falling.voidWay = way.crossesVoid && way.from == &from ? block->node()->localPosition().length() : 0;
}

bool CollapseSolver::advance(Falling& falling, float seconds) {
    if (falling.isInTeleport) return true;
    auto& block = falling.block;
    falling.speed = std::min(falling.speed + params_->acceleration * seconds, params_->maxSpeed);
    float way = falling.speed * seconds * grid_->cellHeight;
    // Distance left over after arriving goes into the next hop: with 0.5 to move and 0.3 to the
    // position, 0.2 is spent beyond it. So a fast block can pass several positions in one frame.
    for (;;) {
        Vec3 place = block->node()->localPosition();
        float left = Vec2(place.x, place.y).length();
        if (way < left) {
            // Here left is above 0, so the division holds. With 0.8 left and 0.2 to move, the
            // offset shrinks to 0.75 of itself.
            block->node()->setLocalPosition(place * (1 - way / left));
            if (falling.voidWay > 0) {
                float size = sizeOverVoid(1 - (left - way) / falling.voidWay);
                block->node()->setLocalScale({size, size, 1});
            }
            return true;
        }
        way -= left;
        block->node()->setLocalPosition({});
        block->node()->setLocalScale({1, 1, 1});
        auto position = block->cellPosition;
        auto* next = ways_[*position].to;
        // A teleport entry ends the hops, because passing through has to go by start and
        // teleportBlock.
        if (!next || !isFree(*next) || position->isLock() || position->teleportIn) break;
        hop(falling, *position, *next);
    }
    land(*block);
    return false;
}

void CollapseSolver::externalOnBlockFell(const LifeRef<Block>& block) {
    if (block->decorator() || !block->dynamic()) return land(*block); // covered meanwhile
    block->setIsCollapsing(true);
    block->onFall();
    falling_.push_back({block, params_->startSpeed});
}

void CollapseSolver::land(Block& block) {
    // The offset is cleared because findWays can land blocks in the middle of their way.
    block.node()->setLocalPosition({});
    block.setIsCollapsing(false);
    block.onFell();
}

}
