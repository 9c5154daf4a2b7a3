/*
 * Keeps what lies at one place of the board: a list of cells and a stack of blocks, chained from
 * block_ on top down through decoratedBlock. SetBlock, AddCell and RemoveCell notify the live grid
 * before they change block_ or the list, and raise their own event afterwards. A hit goes to the
 * block first, and to the cells only if the block lets it through. Tests between neighbours read
 * the sides closed by walls from shuffleLockBit and those closed by cells from lockBit.
 */
#include "level/session/grid/CellPosition.h"

#include "engine/scene/Time.h"
#include "level/params/ShuffleTweenController.h"
#include "level/session/grid/InGameGrid.h"

namespace game {

DESCRIBE(CellPosition) {
    d.base<Scriptlet>();
    d.field("borders", &CellPosition::borders);
    d.field("WindAnimator", &CellPosition::WindAnimator);
    d.field("animationTweenDelta", &CellPosition::animationTweenDelta);
    d.field("animationTime", &CellPosition::animationTime);
    d.field("animationCurve", &CellPosition::animationCurve);
}

void CellPosition::onCreate() {
    // The grid comes first, so that its count of locks is up to date when lockChangeEvent is
    // heard.
    locks_.changed.add({this, [this](bool isLocked) {
                            if (auto grid = InGameGrid::Live()) grid->OnLockChanged(*this, isLocked);
                            lockChangeEvent.raise(this);
                        }});
}

std::string CellPosition::DebugCoordinatesString() const {
    return "c: " + std::to_string(currentSectorLocalCol) + "(" + std::to_string(globalCol) +
           ") r: " + std::to_string(currentSectorLocalRow) + "(" + std::to_string(globalRow) + ")";
}

void CellPosition::AddCell(const LifeRef<Cell>& cell, int layer) {
    InGameGrid::NotifyGridOfChange();
    cell->node()->setParent(node(), Keep::Local);
    cell->node()->setLocalPosition({});
    cell->cellPosition = this;
    auto previous = cells_.empty() ? LifeRef<Cell>() : cells_.front();
    // Layer 0 is the front, and a layer beyond the end goes to the back: with two cells, 5 becomes
    // 2. It must not be negative. The event names the former front, even if the new cell lies
    // behind it.
    cells_.insert(cells_.begin() + std::min(layer, int(cells_.size())), cell);
    CellChanged.raise(this, previous);
}

void CellPosition::RemoveCell(Cell& cell) {
    auto place = std::ranges::find(cells_, LifeRef<Cell>(&cell));
    if (place == cells_.end()) return;
    InGameGrid::NotifyGridOfChange();
    auto previous = cells_.front();
    cells_.erase(place);
    // Blocks don't stay without a cell. BlockStack returns a copy, which isn't disturbed when
    // blocks leave the chain.
    if (cells_.empty())
        for (auto& block : BlockStack()) block->destroySelf();
    CellChanged.raise(this, previous);
}

bool CellPosition::ContainsCell(std::string_view view) const {
    return std::ranges::any_of(cells_, [&](auto& cell) { return cell->cellModel->View == view; });
}

int CellPosition::CountCellsByModel(const CellModel& model) const {
    return int(std::ranges::count_if(cells_, [&](auto& cell) { return cell->cellModel->Equals(model); }));
}

int CellPosition::LockBit() const {
    int bits = Cell::nowhere;
    for (auto& cell : cells_) bits |= cell->lockBit;
    return bits;
}

std::vector<LifeRef<Block>> CellPosition::BlockStack() const {
    std::vector<LifeRef<Block>> stack;
    for (auto block = block_; block; block = block->decoratedBlock()) stack.push_back(block);
    return stack;
}

LifeRef<Block> CellPosition::GetLastDecoratedBlock() const {
    auto block = block_;
    while (block && block->decoratedBlock()) block = block->decoratedBlock();
    return block;
}

namespace {

template<class Fits> bool isAny(const Block& block, const Fits& fits) {
    return fits(block) || std::ranges::any_of(block.innerBlocks(), [&](auto& part) { return fits(*part); });
}

}

bool CellPosition::ContainsBlock(const BlockModel& model) const {
    for (auto block = block_; block; block = block->decoratedBlock())
        if (isAny(*block, [&](auto& one) { return one.blockModel->Equals(model); })) return true;
    return false;
}

bool CellPosition::ContainsBlock(std::string_view view) const {
    for (auto block = block_; block; block = block->decoratedBlock())
        if (isAny(*block, [&](auto& one) { return one.blockModel->View == view; })) return true;
    return false;
}

bool CellPosition::ContainsBlock(int id, bool untilColour) const {
    for (auto block = block_; block; block = block->decoratedBlock()) {
        if (block->blockModel->Id == id) return true;
        // The block that ends the search is still compared by its own id, but neither its inner
        // parts nor the blocks below it are.
        if (untilColour && block->blockModel->LinkBit != Block::linkBitEverybody) return false;
        if (isAny(*block, [&](auto& one) { return one.blockModel->Id == id; })) return true;
    }
    return false;
}

bool CellPosition::CanProduceBlock(const BlockModel& model) const {
    for (auto block = block_; block; block = block->decoratedBlock())
        if (block->CanProduceBlock(model)) return true;
    return false;
}

namespace {

void endShuffle(Block& block) {
    block.node()->setLocalScale({1, 1, 1});
    if (block.view) block.view->SetOnTop(false);
    block.OnShuffleEnded();
}

}

// Returns the block that was here without detaching it, so the caller has to place it elsewhere or
// let it go. Null empties the position.
LifeRef<Block> CellPosition::SetBlock(const LifeRef<Block>& block, double animDuration, Pass pass) {
    InGameGrid::NotifyGridOfChange();
    auto previous = std::exchange(block_, block);
    if (block) {
        block->OnCellChange(this);
        for (auto one = block; one; one = one->decoratedBlock()) one->cellPosition = this;
        block->onFrameChange = Time::frame();
        // Keeping the world place lets animateArrival slide the block from where it is seen now.
        block->node()->setParent(node(), Keep::World);
        Tween::cancelAll(block->node());
        // A block taken out of a running shuffle gets its scale and drawing order back here, since
        // its tweens were just cancelled.
        if (block->isTweening()) endShuffle(*block);
        if (animDuration > 0)
            animateArrival(animDuration, pass);
        else
            block->node()->setLocalPosition({});
    }
    BlockChanged.raise(this, previous);
    // Works on a copy, in case a cell's answer adds or removes cells.
    for (auto& cell : std::vector(cells_)) cell->OnBlockChanged(previous);
    SetBlockViews();
    return previous;
}

void CellPosition::animateArrival(double duration, Pass pass) {
    auto params = ShuffleTweenController::Instance();
    auto node = block_->node();
    move_ = Tween::moveLocal(node, {}, duration).ease(params->animationCurve);
    pulse_ = {};
    if (pass == Pass::Alone) return;
    block_->OnShuffleStarted();
    move_.onComplete([block = block_] { endShuffle(*block); });
    if (params->animationType != ShuffleTweenController::CellAnimationType::movaAndScale) return;
    Vec3 scale =
        pass == Pass::Over ? Vec3{1, 1, 1} + params->ScaleVector : Vec3{1, 1, 1} - params->ScaleVector;
    // Half the time out and half back: for 0.4 seconds, 0.2 each way. With a ScaleVector of 0.2
    // the block that passes over grows to 1.2 and the other shrinks to 0.8.
    pulse_ = Tween::scale(node, scale, duration / 2).pingPong(1);
    if (pass == Pass::Over && block_->view) block_->view->SetOnTop(true);
}

void CellPosition::RemoveBlock(Block& block) {
    if (block_ != LifeRef<Block>(&block)) return;
    // Unlinks the rest of the stack from the leaving block before it moves up. With nothing below,
    // SetBlock gets null and the position becomes empty.
    auto inner = std::exchange(block.decoratedBlock_, nullptr);
    if (inner) inner->decorator_ = nullptr;
    SetBlock(inner);
}

void CellPosition::SetBlockViews() {
    auto stack = BlockStack();
    // One hiding view is enough to leave only hiding views shown: of three blocks with one such
    // view, the other two disappear.
    bool isAnyHiding =
        std::ranges::any_of(stack, [](auto& block) { return block->view && block->view->IsHidingBlock(); });
    for (auto& block : stack)
        if (block->view) block->view->SetShown(!isAnyHiding || block->view->IsHidingBlock());
}

void CellPosition::Damage(DamageType type, bool makeCarpet, bool isSilent) {
    if (!HasCell()) return;
    if (makeCarpet) TryGenerateCarpet();
    if (block_ && !block_->damage(type, makeCarpet, isSilent)) return;
    // A cell with one life left removes itself from cells_ during the hit, hence the copy; the
    // test for null skips cells that are gone by then.
    for (auto& cell : std::vector(cells_))
        if (cell) cell->Damage(type);
}

// Looks down from the top for the first block that decides: a collapsing one or one that lets
// nothing through says no, a damageable one yes. Only when no block decides do the cells count,
// and then one with lives left is enough.
bool CellPosition::IsDamageable() const {
    if (!HasCell()) return false;
    for (auto block = block_; block; block = block->decoratedBlock()) {
        if (block->isCollapsing() || block->IsKindaCollapsing) return false;
        if (block->isDamagable) return true;
        if (!block->damageBypass()) return false;
    }
    return std::ranges::any_of(cells_, [](auto& cell) { return cell->lifeCount > 0; });
}

bool CellPosition::DamagableForDamageType(DamageType type) const {
    auto stack = BlockStack();
    return !stack.empty() &&
           std::ranges::all_of(stack, [&](auto& block) { return block->DamagableForDamageType(type); });
}

// Diagonals count, and so does the position itself. From (3, 3) to (4, 4) this holds, while
// IsOrthogonalNeighbourOf gets 1 + 1 = 2 and refuses.
bool CellPosition::IsNeighborOf(const CellPosition& other) const {
    return std::abs(globalCol - other.globalCol) <= 1 && std::abs(globalRow - other.globalRow) <= 1;
}

bool CellPosition::IsOrthogonalNeighbourOf(const CellPosition& other) const {
    return std::abs(globalCol - other.globalCol) + std::abs(globalRow - other.globalRow) <= 1;
}

namespace {

// Whether a side between two neighbours is closed by either.
bool isClosed(int here, int there, IntVector2 step) {
    auto has = [&](int side, int opposite) { return (here & side) || (there & opposite); };
    // A diagonal step is closed as soon as one of its two directions is; a step of (0, 0) never
    // is.
    return (step.y > 0 && has(Cell::up, Cell::down)) || (step.y < 0 && has(Cell::down, Cell::up)) ||
           (step.x > 0 && has(Cell::right, Cell::left)) || (step.x < 0 && has(Cell::left, Cell::right));
}

}

bool CellPosition::BlockedByWall(const CellPosition& neighbour) const {
    return isClosed(shuffleLockBit, neighbour.shuffleLockBit, IntVector2(neighbour) - IntVector2(*this));
}

// Doesn't ask whether the two are neighbours; WillLink does, and reads the cells' lockBit instead
// of the walls.
bool CellPosition::WillShuffle(const CellPosition& neighbour) const {
    return HasCell() && neighbour.HasCell() && !BlockedByWall(neighbour);
}

bool CellPosition::WillLink(const CellPosition& neighbour) const {
    return HasCell() && neighbour.HasCell() && IsNeighborOf(neighbour) &&
           !isClosed(LockBit(), neighbour.LockBit(), IntVector2(neighbour) - IntVector2(*this));
}

void CellPosition::OnTouchDown() {
    if (block_) block_->onTouchDown();
    onTouchDownEvent.raise(this);
}

void CellPosition::OnTouchUp() {
    if (block_) block_->onTouchUp();
    onTouchUpEvent.raise(this);
}

void CellPosition::PlayWindAnimation() {
    if (!block_ || block_->IsKindaCollapsing || block_->isTweening() || block_->IsBeingInteractedWith())
        return;
    if (WindAnimator) {
        WindAnimator->node()->setActive(true);
        WindAnimator->setTrigger("Play");
        static constexpr float angles[] = {-90, 180, 90, 0}; // by gravity
        WindAnimator->node()->setLocalEuler({0, 0, angles[int(gravityDir)]});
    }
    if (!block_->dynamic() || block_->blockModel->View == "earthBlockView") return;
    IntVector2 back = gravityToSearchDir[int(gravityDir)];
    Vec3 aside{float(back.x) * animationTweenDelta, float(back.y) * animationTweenDelta, 0};
    Tween::moveLocal(block_->node(), aside, animationTime).ease(animationCurve).onComplete([block = block_] {
        block->IsKindaCollapsing = false;
    });
}

// Null entries are skipped, so the result can be shorter than the list and its indexes needn't
// match.
std::vector<Lock> lockAll(const CellPositions& positions) {
    std::vector<Lock> locks;
    for (auto& position : positions)
        if (position) locks.push_back(position->lock());
    return locks;
}

}
