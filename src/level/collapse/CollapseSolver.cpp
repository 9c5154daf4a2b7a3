#include "level/collapse/CollapseSolver.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Time.h"
#include "level/blocks/generation/BlockSetter.h"
#include "level/session/build/BlockFactoryController.h"
#include "level/session/grid/TeleportInCell.h"

namespace game {

DESCRIBE(CollapseSolver) { d.base<Scriptlet>(); }

namespace {

bool takesPart(const Ref<CellPosition>& position) {
    return position && position->HasCell() && !position->isIgnored;
}

bool isFree(const CellPosition& position) { return !position.block() && !position.IsLock(); }

bool canLeave(const CellPosition& position) {
    auto& block = position.block();
    return block && !position.IsLock() && !block->isCollapsing() && !block->IsKindaCollapsing &&
           block->dynamic();
}

// Around a corner one of the two ways must be open.
bool canSlide(const CellPosition& from, const CellPosition& to) {
    IntVector2 step = IntVector2(to) - IntVector2(from);
    auto* ways = &gravityToDiagonalFallDir[2 * int(from.gravityDir)];
    if (step != ways[0] && step != ways[1]) return false;
    int aside = step.x > 0 ? Cell::right : Cell::left, back = step.x > 0 ? Cell::left : Cell::right;
    int up = step.y > 0 ? Cell::up : Cell::down, down = step.y > 0 ? Cell::down : Cell::up;
    bool isAsideClosed = (from.shuffleLockBit & aside) || (to.shuffleLockBit & down);
    bool isUpClosed = (from.shuffleLockBit & up) || (to.shuffleLockBit & back);
    return !isAsideClosed || !isUpClosed;
}

// Over the void a block vanishes. `share` is that of the way behind it.
float sizeOverVoid(float share) {
    return std::clamp(share < 0.5f ? (0.3f - share) / 0.2f : (share - 0.8f) / 0.2f, 0.f, 1.f);
}

bool isExhausted(const CellPosition& entry, const GridSector& sector) {
    auto& exit = entry.teleportIn->outCellPos;
    return exit->teleportOut && exit->teleportOut->portedBlockCount >= sector.width() * sector.height();
}

}

void CollapseSolver::Init(Ref<InGameGrid> grid) {
    grid_ = std::move(grid);
    generation_ = std::make_unique<BlockGeneratorCellStrategy>(*grid_);
    params_ = CollapseTweenParams::Instance();
    auto session = S::DI<AbstractInGameCycleController>();
    session->FinishStepEvent.add({this, &CollapseSolver::onFinishStep});
    session->CurrentGameResultChangeEventHandler.add({this, &CollapseSolver::onResult});
}

void CollapseSolver::onResult(GameResult, GameResult result) {
    if (result == GameResult::preWin) generation_->TweakRulesToGenerateAllColors();
}

// Blocks may go in circles through teleports, but not for ever.
void CollapseSolver::onFinishStep(UserIntervention) {
    for (auto& position : order_)
        if (position->teleportOut) position->teleportOut->Flush();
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

CollapseSolver::Way& CollapseSolver::wayOf(const CellPosition& position) {
    return ways_[size_t(position.currentSectorLocalCol +
                        position.currentSectorLocalRow * grid_->currentSector().width())];
}
const CollapseSolver::Way& CollapseSolver::wayOf(const CellPosition& position) const {
    return const_cast<CollapseSolver*>(this)->wayOf(position);
}

void CollapseSolver::findFeeder(const CellPosition& position) {
    auto& sector = grid_->currentSector();
    auto& level = grid_->Level();
    Way& way = wayOf(position);
    auto generatorOf = [&](const CellPosition& place) {
        return generation_->IsInActiveSector(place.generator) ? place.generator.get() : nullptr;
    };
    way.generator = generatorOf(position);
    auto last = &position;
    IntVector2 place = sector.ToLocal(position);
    for (int steps = sector.width() + sector.height(); steps > 0; --steps) {
        place = place + gravityToSearchDir[int(last->gravityDir)];
        if (place.x < 0 || place.y < 0 || place.x >= sector.width() || place.y >= sector.height()) return;
        auto next = sector.GetCellPositionForced(place);
        if (takesPart(next)) {
            if (!next->teleportIn && !last->BlockedByWall(*next)) way.from = next.get();
            return;
        }
        bool isVoid = std::ranges::count(level.VoidCells, sector.ToGlobal(place));
        bool isHole = !next || !next->HasCell();
        if (isHole && level.DisableFlyThroughHoles && !isVoid) return;
        way.crossesVoid |= isVoid;
        if (!next) continue;
        if (!isHole && !way.generator) way.generator = generatorOf(*next); // in a tunnel
        last = next.get();
    }
}

void CollapseSolver::linkFalls() {
    auto& sector = grid_->currentSector();
    if (linkedSector_ != sector.sectorID()) {
        ways_.clear();
        for (auto& falling : std::exchange(falling_, {}))
            if (falling.block) land(*falling.block);
    }
    linkedSector_ = sector.sectorID();
    ways_.resize(size_t(sector.width() * sector.height()));
    for (auto& way : ways_) way = {.freeSince = way.freeSince, .wasFree = way.wasFree};
    order_ = sector.allCellPositionList();
    std::erase_if(order_, [](auto& position) { return !takesPart(position); });

    for (auto& position : order_) findFeeder(*position);
    for (auto& position : order_)
        if (auto exit = position->teleportIn ? position->teleportIn->outCellPos : nullptr;
            takesPart(exit) && exit->isInActiveSector())
            wayOf(*exit).from = position.get();
    for (auto& position : order_) {
        auto* feeder = wayOf(*position).from;
        if (!feeder) continue;
        // One that could feed several gives to the one in its own direction.
        IntVector2 ahead = IntVector2(*feeder) + gravityToFallDir[int(feeder->gravityDir)];
        auto& to = wayOf(*feeder).to;
        if (!to || ahead == IntVector2(*position)) to = position.get();
    }
    for (auto& position : order_)
        if (auto& way = wayOf(*position); way.from && wayOf(*way.from).to != position.get())
            way.from = nullptr;
    for (auto& position : order_) { // gravity that runs in a circle is open at one place
        auto& way = wayOf(*position);
        auto* next = way.to;
        for (size_t steps = order_.size(); next && next != position.get() && steps > 0; --steps)
            next = next->teleportIn ? nullptr : wayOf(*next).to;
        if (next && next == position.get() && !next->teleportIn) {
            wayOf(*way.to).from = nullptr;
            way.to = nullptr;
        }
    }
    for (auto& position : order_) {
        auto& way = wayOf(*position);
        for (auto* next = way.to; next && way.order < int(order_.size()); next = wayOf(*next).to) ++way.order;
    }
    std::ranges::stable_sort(order_, {}, [&](auto& position) { return wayOf(*position).order; });
}

void CollapseSolver::startFalls() {
    auto& sector = grid_->currentSector();
    int previous = linkedSector_;
    auto positions = int(std::ranges::count_if(sector.allCellPositionList(), takesPart));
    if (linkedSector_ != sector.sectorID() || linkedPositions_ != positions) linkFalls();
    linkedPositions_ = positions;
    if (previous >= 0 && previous != sector.sectorID())
        generation_->GetQueuesFromPreviousSector(grid_->Sectors()[size_t(previous)]);

    isUnsettled_ = false;
    for (auto& position : order_) {
        auto& way = wayOf(*position);
        if (!std::exchange(way.wasFree, !position->block())) way.freeSince = Time::now();
        if (position->block()) continue;
        if (position->IsLock() || fillFrom(*position) || generateInto(*position) || fillFromAside(*position))
            isUnsettled_ = true;
    }
}

bool CollapseSolver::IsSomethingFallingLinear(const CellPosition& target) const {
    auto* way = &wayOf(target);
    for (size_t steps = order_.size(); steps > 0; --steps) {
        if (!way->from) return way->generator && generation_->WillGenerate(*way->generator);
        auto& source = *way->from;
        if (source.teleportIn && isExhausted(source, grid_->currentSector())) return false;
        if (source.block()) return source.block()->dynamic();
        way = &wayOf(source);
    }
    return false;
}

bool CollapseSolver::isReady(const CellPosition& target) const {
    return Time::now() - wayOf(target).freeSince >= params_->fallingDelay;
}

// Each of these is true when a block comes or will come.
bool CollapseSolver::fillFrom(CellPosition& target) {
    auto* source = wayOf(target).from;
    if (!source || !IsSomethingFallingLinear(target)) return false;
    if (canLeave(*source) && isReady(target)) start(*source, target);
    return true;
}

bool CollapseSolver::generateInto(CellPosition& target) {
    auto& way = wayOf(target);
    if (!way.generator || way.from) return false;
    auto stack = generation_->CompositeBlockModelStack(*way.generator);
    if (stack.empty()) return generation_->WillGenerate(*way.generator);
    auto factory = S::DI<BlockFactoryController>();
    for (size_t i = stack.size(); i-- > 0;) // the outermost first
        BlockSetter::AddBlockUnderBottom({factory->createBlock(grid_->BlockBank().getModelById(stack[i]))},
                                         target);
    auto block = target.block();
    if (!block) return false;
    IntVector2 back = gravityToSearchDir[int(target.gravityDir)];
    block->node()->setLocalPosition({float(back.x) * grid_->cellWidth, float(back.y) * grid_->cellHeight, 0});
    // As fast as the one before it, so that a full column streams in.
    float speed = params_->startSpeed;
    for (auto& other : falling_)
        if (other.block && other.block->cellPosition && wayOf(*other.block->cellPosition).from == &target)
            speed = std::max(speed, other.speed);
    block->SetIsCollapsing(true);
    falling_.push_back({block, speed});
    block->OnGenerated();
    block->onFall();
    way.generator->blockGenerateEvent.raise();
    return true;
}

bool CollapseSolver::fillFromAside(CellPosition& target) {
    auto& sector = grid_->currentSector();
    IntVector2 up = gravityToSearchDir[int(target.gravityDir)], side{up.y, up.x};
    IntVector2 left = up - side, right = up + side;
    for (IntVector2 step : {up, isLeftNext_ ? left : right, isLeftNext_ ? right : left}) {
        auto source = sector.GetCellPositionForced(sector.ToLocal(target) + step);
        if (!takesPart(source) || !source->block() || !source->block()->dynamic()) continue;
        // From above only where blocks come through a teleport else.
        bool isOpen = step == up ? target.teleportOut && !source->teleportIn &&
                                       !source->BlockedByWall(target) && wayOf(*source).from != &target
                                 : params_->diagonalFall && canSlide(*source, target);
        if (!isOpen) continue;
        // What can still fall straight does so first.
        auto* below = wayOf(*source).to;
        if (below && isFree(*below) && IsSomethingFallingLinear(*below)) return true;
        if (canLeave(*source) && isReady(target)) {
            if (step != up) isLeftNext_ = !isLeftNext_;
            start(*source, target);
        }
        return true;
    }
    return false;
}

void CollapseSolver::start(CellPosition& from, CellPosition& to) {
    Falling falling{from.block(), params_->startSpeed};
    falling.isInTeleport =
        from.teleportIn && from.teleportIn->outCellPos == &to &&
        grid_->teleportBlock(from, to, params_->teleportTime, {this, &CollapseSolver::onTeleported});
    if (!falling.isInTeleport) hop(falling, from, to);
    falling.block->SetIsCollapsing(true);
    falling.block->onFall();
    falling_.push_back(falling);
}

void CollapseSolver::onTeleported(const Ref<Block>& block) {
    for (auto& falling : falling_)
        if (falling.block == LifeRef<Block>(block)) falling.isInTeleport = false;
}

// Into the next position, while its picture stays where it is.
void CollapseSolver::hop(Falling& falling, CellPosition& from, CellPosition& to) {
    auto block = from.SetBlock(nullptr);
    Vec3 place = block->node()->position();
    to.SetBlock(block);
    block->node()->setPosition(place);
    auto& way = wayOf(to);
    falling.voidWay = way.crossesVoid && way.from == &from ? block->node()->localPosition().length() : 0;
}

bool CollapseSolver::advance(Falling& falling, float seconds) {
    if (falling.isInTeleport) return true;
    auto& block = falling.block;
    falling.speed = std::min(falling.speed + params_->acceleration * seconds, params_->maxSpeed);
    float way = falling.speed * seconds * grid_->cellHeight;
    for (;;) {
        Vec3 place = block->node()->localPosition();
        float left = Vec2(place.x, place.y).length();
        if (way < left) {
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
        auto* next = wayOf(*position).to;
        if (!next || !isFree(*next) || position->IsLock() || position->teleportIn) break;
        hop(falling, *position, *next);
    }
    land(*block);
    return false;
}

void CollapseSolver::land(Block& block) {
    block.node()->setLocalPosition({});
    block.SetIsCollapsing(false);
    block.onFell();
}

}
