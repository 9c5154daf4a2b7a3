#include "level/collapse/CollapseSolver.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Time.h"
#include "level/blocks/generation/BlockSetter.h"
#include "level/session/build/BlockFactoryController.h"
#include "level/session/grid/TeleportInCell.h"

namespace game {

DESCRIBE(CollapseSolver) {
    d.base<Scriptlet>();
    d.field("fallingDelay", &CollapseSolver::fallingDelay);
    d.field("startSpeed", &CollapseSolver::startSpeed);
    d.field("acceleration", &CollapseSolver::acceleration);
    d.field("maxSpeed", &CollapseSolver::maxSpeed);
    d.field("diagonalFall", &CollapseSolver::diagonalFall);
}

namespace {

bool isFree(const CellPosition& position) {
    return position.HasCell() && !position.block() && !position.IsLock();
}

// Into the next position, while its picture stays where it is.
void hop(CellPosition& from, CellPosition& to) {
    auto block = from.SetBlock(nullptr);
    Vec3 place = block->node()->position();
    to.SetBlock(block);
    block->node()->setPosition(place);
}

}

void CollapseSolver::Init(Ref<InGameGrid> grid) {
    grid_ = std::move(grid);
    generation_ = std::make_unique<BlockGeneratorCellStrategy>(*grid_);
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

// The position from which blocks fall into this one, or null.
CellPosition* CollapseSolver::feederOf(const CellPosition& position) const {
    for (auto& entry : order_)
        if (entry->teleportIn && entry->teleportIn->outCellPos == &position) return entry.get();
    auto& sector = grid_->currentSector();
    auto last = &position;
    IntVector2 place = sector.ToLocal(position);
    for (size_t steps = order_.size(); steps > 0; --steps) {
        place = place + gravityToSearchDir[int(last->gravityDir)];
        if (place.x < 0 || place.y < 0 || place.x >= sector.width() || place.y >= sector.height())
            return nullptr;
        auto next = sector.GetCellPositionForced(place);
        if (next && next->HasCell())
            return next->teleportIn || last->BlockedByWall(*next) ? nullptr : next.get();
        bool isVoid = std::ranges::count(grid_->Level().VoidCells, sector.ToGlobal(place));
        if (grid_->Level().DisableFlyThroughHoles && !isVoid) return nullptr;
        if (next) last = next.get();
    }
    return nullptr;
}

void CollapseSolver::linkFalls() {
    ways_.clear();
    for (auto& position : order_) {
        if (!position->HasCell()) continue;
        auto* feeder = feederOf(*position);
        ways_[position.get()].from = feeder;
        if (!feeder) continue;
        // One that could feed several gives to the one in its own direction.
        IntVector2 ahead = IntVector2(*feeder) + gravityToFallDir[int(feeder->gravityDir)];
        auto& to = ways_[feeder].to;
        if (!to || ahead == IntVector2(*position)) to = position.get();
    }
    for (auto& position : order_)
        if (auto& way = ways_[position.get()]; way.from && ways_[way.from].to != position.get())
            way.from = nullptr;
    for (auto& position : order_) {
        auto& way = ways_[position.get()];
        for (auto* next = way.to; next && way.order < int(order_.size()); next = ways_[next].to) ++way.order;
    }
    std::ranges::stable_sort(order_, {}, [&](auto& position) { return ways_[position.get()].order; });
}

void CollapseSolver::startFalls() {
    auto& sector = grid_->currentSector();
    if (orderedSector_ != sector.sectorID() || order_.empty()) {
        orderedSector_ = sector.sectorID();
        order_ = sector.allCellPositionList();
        linkFalls();
    }
    isUnsettled_ = false;
    for (auto& position : order_) {
        auto& way = ways_[position.get()];
        if (!std::exchange(way.wasFree, !position->block())) way.freeSince = Time::now();
        if (!position->HasCell() || position->block()) continue;
        if (position->IsLock()) {
            isUnsettled_ = true;
            continue;
        }
        if (fillFrom(*position) || generateInto(*position) || (diagonalFall && fillDiagonally(*position)))
            isUnsettled_ = true;
    }
}

bool CollapseSolver::canLeave(const CellPosition& position) {
    auto& block = position.block();
    return block && !position.IsLock() && !block->isCollapsing() && !block->IsKindaCollapsing &&
           block->dynamic();
}

// Each of these is true when a block comes or will come.
bool CollapseSolver::fillFrom(CellPosition& target) {
    if (!willBeFed(target)) return false;
    auto& way = ways_[&target];
    auto* source = way.from;
    if (source && canLeave(*source) && Time::now() - way.freeSince >= fallingDelay) start(*source, target);
    return true;
}

bool CollapseSolver::generateInto(CellPosition& target) {
    if (!target.generator || ways_[&target].from) return false;
    auto stack = generation_->NextStack(*target.generator);
    if (stack.empty()) return generation_->WillGenerate(*target.generator);
    auto factory = S::DI<BlockFactoryController>();
    for (size_t i = stack.size(); i-- > 0;) // the outermost first
        BlockSetter::AddBlockUnderBottom({factory->createBlock(grid_->BlockBank().getModelById(stack[i]))},
                                         target);
    auto block = target.block();
    if (!block) return false;
    IntVector2 back = gravityToSearchDir[int(target.gravityDir)];
    block->node()->setLocalPosition({float(back.x) * grid_->cellWidth, float(back.y) * grid_->cellHeight, 0});
    // As fast as the one before it, so that a full column streams in.
    float speed = startSpeed;
    for (auto& other : falling_)
        if (other.block && other.block->cellPosition &&
            ways_[other.block->cellPosition.get()].from == &target)
            speed = std::max(speed, other.speed);
    block->SetIsCollapsing(true);
    falling_.push_back({block, speed});
    block->OnGenerated();
    return true;
}

// Something on the way straight up will end here.
bool CollapseSolver::willBeFed(const CellPosition& target) {
    auto* source = ways_[&target].from;
    for (size_t steps = order_.size(); source && steps > 0; --steps, source = ways_[source].from) {
        if (source->block()) return source->block()->dynamic();
        if (source->generator && !ways_[source].from) return generation_->WillGenerate(*source->generator);
    }
    return false;
}

bool CollapseSolver::fillDiagonally(CellPosition& target) {
    IntVector2 up = gravityToSearchDir[int(target.gravityDir)], side{up.y, up.x};
    for (int i = 0; i < 2; ++i) {
        bool left = (i == 0) == isLeftNext_;
        auto& sector = grid_->currentSector();
        IntVector2 place = sector.ToLocal(target) + up + (left ? IntVector2{-side.x, -side.y} : side);
        auto source = sector.GetCellPositionForced(place);
        if (!source || !source->block() || !source->block()->dynamic() || target.BlockedByWall(*source))
            continue;
        // What can still fall straight does so first.
        auto* below = ways_[source.get()].to;
        if (below && isFree(*below)) return true;
        if (canLeave(*source) && Time::now() - ways_[&target].freeSince >= fallingDelay) {
            isLeftNext_ = !isLeftNext_;
            start(*source, target);
        }
        return true;
    }
    return false;
}

void CollapseSolver::start(CellPosition& from, CellPosition& to) {
    auto block = from.block();
    hop(from, to);
    if (from.teleportIn) {
        IntVector2 back = gravityToSearchDir[int(to.gravityDir)];
        block->node()->setLocalPosition(
            {float(back.x) * grid_->cellWidth, float(back.y) * grid_->cellHeight, 0});
    }
    block->SetIsCollapsing(true);
    block->onFall();
    falling_.push_back({block, startSpeed});
}

bool CollapseSolver::advance(Falling& falling, float seconds) {
    auto& block = falling.block;
    falling.speed = std::min(falling.speed + acceleration * seconds, maxSpeed);
    float way = falling.speed * seconds * grid_->cellHeight;
    for (;;) {
        Vec3 place = block->node()->localPosition();
        float left = Vec2(place.x, place.y).length();
        if (way < left) {
            block->node()->setLocalPosition(place * (1 - way / left));
            return true;
        }
        way -= left;
        block->node()->setLocalPosition({});
        auto position = block->cellPosition;
        auto* next = ways_[position.get()].to;
        if (!next || !isFree(*next) || position->IsLock() || position->teleportIn) break;
        hop(*position, *next);
    }
    block->SetIsCollapsing(false);
    block->onFell();
    return false;
}

}
