#include "level/collapse/CollapseSolver.h"

#include "engine/scene/Time.h"

namespace game {

DESCRIBE(CollapseSolver) {
    d.base<Scriptlet>();
    d.field("fallingDelay", &CollapseSolver::fallingDelay);
    d.field("startSpeed", &CollapseSolver::startSpeed);
    d.field("acceleration", &CollapseSolver::acceleration);
    d.field("maxSpeed", &CollapseSolver::maxSpeed);
    d.field("diagonalFall", &CollapseSolver::diagonalFall);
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

void CollapseSolver::startFalls() {
    auto& sector = grid_->currentSector();
    if (orderedSector_ != sector.sectorID() || order_.empty()) {
        orderedSector_ = sector.sectorID();
        order_ = sector.allCellPositionList();
        std::ranges::stable_sort(order_, {}, [](auto& position) { return position->fallOrder; });
    }
    isUnsettled_ = false;
    for (auto& position : order_) {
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
    auto source = target.cpFallFrom;
    if (source && canLeave(*source) && Time::now() - target.freeSince >= fallingDelay) start(*source, target);
    return true;
}

bool CollapseSolver::generateInto(CellPosition& target) {
    if (!target.generator || target.cpFallFrom) return false;
    auto stack = generation_->NextStack(*target.generator);
    if (stack.empty()) return generation_->WillGenerate(*target.generator);
    for (size_t i = stack.size(); i-- > 0;) // the outermost first
        if (auto block = grid_->createBlock(stack[i], target.node())) target.AddBlockUnderBottom(block);
    auto block = target.block();
    if (!block) return false;
    IntVector2 back = gravityToSearchDir[int(target.gravityDir)];
    block->node()->setLocalPosition({float(back.x) * grid_->cellWidth, float(back.y) * grid_->cellHeight, 0});
    // As fast as the one before it, so that a full column streams in.
    float speed = startSpeed;
    for (auto& other : falling_)
        if (other.block && other.block->cellPosition && other.block->cellPosition->cpFallFrom == &target)
            speed = std::max(speed, other.speed);
    block->SetIsCollapsing(true);
    falling_.push_back({block, speed});
    block->OnGeneratedEventHandler.raise(block);
    return true;
}

// Something on the way straight up will end here.
bool CollapseSolver::willBeFed(const CellPosition& target) const {
    auto source = target.cpFallFrom;
    for (size_t steps = order_.size(); source && steps > 0; --steps, source = source->cpFallFrom) {
        if (source->block()) return source->block()->dynamic();
        if (source->generator && !source->cpFallFrom) return generation_->WillGenerate(*source->generator);
    }
    return false;
}

bool CollapseSolver::fillDiagonally(CellPosition& target) {
    IntVector2 up = gravityToSearchDir[int(target.gravityDir)], side{up.y, up.x};
    for (int i = 0; i < 2; ++i) {
        bool left = (i == 0) == isLeftNext_;
        IntVector2 place = target.place + up + (left ? IntVector2{-side.x, -side.y} : side);
        auto* source = grid_->currentSector().at(place);
        if (!source || !source->block() || !source->block()->dynamic() || target.BlockedByWall(*source))
            continue;
        // What can still fall straight does so first.
        if (source->cpFallTo && source->cpFallTo->IsFree()) return true;
        if (canLeave(*source) && Time::now() - target.freeSince >= fallingDelay) {
            isLeftNext_ = !isLeftNext_;
            start(*source, target);
        }
        return true;
    }
    return false;
}

void CollapseSolver::start(CellPosition& from, CellPosition& to) {
    auto block = from.TakeBlock();
    bool isTeleport = from.teleportTo == &to;
    to.SetBlock(block, isTeleport ? Keep::Local : Keep::World);
    if (isTeleport) {
        IntVector2 back = gravityToSearchDir[int(to.gravityDir)];
        block->node()->setLocalPosition(
            {float(back.x) * grid_->cellWidth, float(back.y) * grid_->cellHeight, 0});
    }
    block->SetIsCollapsing(true);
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
        auto next = position->cpFallTo;
        if (!next || !next->IsFree() || position->IsLock() || position->teleportTo) break;
        position->TakeBlock();
        next->SetBlock(block, Keep::World);
    }
    block->SetIsCollapsing(false);
    return false;
}

}
