/*
 * Keeps one slot's ground layers and block stack consistent. Changes to either go through a few
 * methods that notify the grid, update the list or the outermost block, and then raise an event
 * with what was outermost before. Damage enters at the outermost block and reaches the ground only
 * if that block lets it through; when the last layer goes, the blocks are destroyed too. The
 * remaining methods answer questions about the stack, the neighbours and the walls, or pass
 * touches and wind on to the block.
 */
#include "level/board/CellPosition.h"

#include "engine/scene/Time.h"
#include "level/board/InGameGrid.h"
#include "level/params/ShuffleTweenController.h"

namespace game {

DESCRIBE(CellPosition) {
    d.base<Scriptlet>();
    d.field("borders", &CellPosition::borders);
    d.field("WindAnimator", &CellPosition::windAnimator);
}

void CellPosition::onCreate() {
    locks_.changed.add({this, [this](bool isLocked) {
                            // The grid hears of the change before the slot's own listeners do.
                            if (auto grid = InGameGrid::live()) grid->onLockChanged(*this, isLocked);
                            lockChangeEvent.raise(this);
                        }});
}

std::string CellPosition::debugCoordinatesString() const {
    return "c: " + std::to_string(currentSectorLocalCol) + "(" + std::to_string(globalCol) +
           ") r: " + std::to_string(currentSectorLocalRow) + "(" + std::to_string(globalRow) + ")";
}

void CellPosition::addCell(const LifeRef<Cell>& cell, int layer) {
    InGameGrid::notifyGridOfChange();
    cell->node()->setParent(node(), Keep::Local);
    cell->node()->setLocalPosition({});
    cell->cellPosition = this;
    auto previous = cells_.empty() ? LifeRef<Cell>() : cells_.front();
    // The clamp lets any large layer mean the end: with 2 layers, innermost becomes index 2 and
    // appends, while 0 puts the cell outermost.
    cells_.insert(cells_.begin() + std::min(layer, int(cells_.size())), cell);
    cellChanged.raise(this, previous);
}

void CellPosition::removeCell(Cell& cell) {
    auto place = std::ranges::find(cells_, LifeRef<Cell>(&cell));
    // A cell that isn't listed here changes nothing and raises no event.
    if (place == cells_.end()) return;
    InGameGrid::notifyGridOfChange();
    auto previous = cells_.front();
    cells_.erase(place);
    // The loop runs over the copy that blockStack makes, so blocks may leave the slot while it
    // goes on.
    if (cells_.empty())
        for (auto& block : blockStack()) block->destroySelf();
    cellChanged.raise(this, previous);
}

CellPosition::Content CellPosition::takeContent() {
    // The block leaves while the ground is still listed, so the layers hear onBlockChanged. The
    // ground itself then goes without a cellChanged.
    Content content{{}, setBlock(nullptr)};
    content.cells = std::exchange(cells_, {});
    return content;
}

void CellPosition::putContent(Content content, double seconds) {
    cells_ = std::move(content.cells);
    for (auto& cell : cells_) {
        cell->cellPosition = this;
        // Keeping the world position leaves the cell where it was on screen; the tween to local
        // zero then makes it slide in.
        cell->node()->setParent(node(), Keep::World);
        Tween::moveLocal(cell->node(), {}, seconds).ease(ShuffleTweenController::instance()->animationCurve);
    }
    setBlock(content.block, seconds);
    cellChanged.raise(this, cells_.empty() ? nullptr : cells_.front());
}

bool CellPosition::containsCell(std::string_view view) const {
    return std::ranges::any_of(cells_, [&](auto& cell) { return cell->cellModel->view == view; });
}

int CellPosition::countCellsByModel(const CellModel& model) const {
    return int(std::ranges::count_if(cells_, [&](auto& cell) { return cell->cellModel->equals(model); }));
}

int CellPosition::lockBit() const {
    int bits = Cell::nowhere;
    // Sides add up over the layers: one that closes up (1) and one that closes left (8) give 9.
    for (auto& cell : cells_) bits |= cell->lockBit;
    return bits;
}

std::vector<LifeRef<Block>> CellPosition::blockStack() const {
    std::vector<LifeRef<Block>> stack;
    for (auto block = block_; block; block = block->decoratedBlock()) stack.push_back(block);
    return stack;
}

LifeRef<Block> CellPosition::getLastDecoratedBlock() const {
    // Stops at the block that covers nothing; null when the slot has no block.
    auto block = block_;
    while (block && block->decoratedBlock()) block = block->decoratedBlock();
    return block;
}

namespace {

// Tests the block and its direct parts, but not the parts of those parts.
template<class Fits> bool isAny(const Block& block, const Fits& fits) {
    return fits(block) || std::ranges::any_of(block.innerBlocks(), [&](auto& part) { return fits(*part); });
}

}

bool CellPosition::containsBlock(const BlockModel& model) const {
    for (auto block = block_; block; block = block->decoratedBlock())
        if (isAny(*block, [&](auto& one) { return one.blockModel->equals(model); })) return true;
    return false;
}

bool CellPosition::containsBlock(std::string_view view) const {
    for (auto block = block_; block; block = block->decoratedBlock())
        if (isAny(*block, [&](auto& one) { return one.blockModel->view == view; })) return true;
    return false;
}

bool CellPosition::containsBlock(int id, bool untilColour) const {
    for (auto block = block_; block; block = block->decoratedBlock()) {
        // The order matters with untilColour: a coloured block still counts by its own id, but the
        // search ends before its parts and before everything below it.
        if (block->blockModel->id == id) return true;
        if (untilColour && block->blockModel->linkBit != LinkBit::everybody) return false;
        if (isAny(*block, [&](auto& one) { return one.blockModel->id == id; })) return true;
    }
    return false;
}

bool CellPosition::canProduceBlock(const BlockModel& model) const {
    for (auto block = block_; block; block = block->decoratedBlock())
        if (block->canProduceBlock(model)) return true;
    return false;
}

LifeRef<Block> CellPosition::setBlock(const LifeRef<Block>& block, double animDuration, Pass pass) {
    InGameGrid::notifyGridOfChange();
    auto previous = std::exchange(block_, block);
    if (block) {
        // Runs before cellPosition is updated below, for this block and for those it covers.
        block->onCellChange(this);
        for (auto one = block; one; one = one->decoratedBlock()) one->cellPosition = this;
        block->onFrameChange = Time::frame();
        // The world position is kept so that the mover can bring the block in from where it stood.
        block->node()->setParent(node(), Keep::World);
        mover_.moveIn(block, animDuration, pass);
    }
    blockChanged.raise(this, previous);
    // Goes over a copy, since a layer's reaction may change cells_.
    for (auto& cell : std::vector(cells_)) cell->onBlockChanged(previous);
    setBlockViews();
    return previous;
}

void CellPosition::removeBlock(Block& block) {
    // Only the outermost block can be removed here; for any other the call does nothing.
    if (block_ != LifeRef<Block>(&block)) return;
    // Both links are cut first, so the inner block arrives as the head of its own stack and no
    // longer refers to the one that goes. A null inner empties the slot.
    auto inner = std::exchange(block.decoratedBlock_, nullptr);
    if (inner) inner->decorator_ = nullptr;
    setBlock(inner);
}

void CellPosition::setBlockViews() {
    auto stack = blockStack();
    bool isAnyHiding =
        std::ranges::any_of(stack, [](auto& block) { return block->view && block->view->isHidingBlock(); });
    // As soon as one view in the stack hides blocks, only the hiding views are shown; otherwise
    // all are.
    for (auto& block : stack)
        if (block->view) block->view->setShown(!isAnyHiding || block->view->isHidingBlock());
}

void CellPosition::damage(DamageType type, bool makeCarpet, bool isSilent) {
    if (!hasCell()) return;
    if (makeCarpet) tryGenerateCarpet();
    // A false result means that the block kept the damage, so the ground is spared. Without a
    // block the hit goes straight to the ground.
    if (block_ && !block_->damage(type, makeCarpet, isSilent)) return;
    // A layer that is destroyed removes itself from cells_, so the loop needs a copy; the test
    // skips references that have become null meanwhile.
    for (auto& cell : std::vector(cells_))
        if (cell) cell->damage(type);
}

bool CellPosition::isDamageable() const {
    if (!hasCell()) return false;
    // The walk ends at the first block that decides: a collapsing one says no, a damagable one
    // yes, and one without a bypass no. If all let damage by, the ground decides: a single layer
    // with lifeCount 1 gives true, one with 0 gives false.
    for (auto block = block_; block; block = block->decoratedBlock()) {
        if (block->isCollapsing() || block->isKindaCollapsing) return false;
        if (block->isDamagable) return true;
        if (!block->damageBypass()) return false;
    }
    return std::ranges::any_of(cells_, [](auto& cell) { return cell->lifeCount > 0; });
}

bool CellPosition::damagableForDamageType(DamageType type) const {
    auto stack = blockStack();
    // all_of is true for an empty list, hence the separate test for a stack without blocks.
    return !stack.empty() &&
           std::ranges::all_of(stack, [&](auto& block) { return block->damagableForDamageType(type); });
}

bool CellPosition::isNeighborOf(const CellPosition& other) const {
    // Diagonals count here: an offset of (1, 1) passes, though its sum of 2 fails the orthogonal
    // test below.
    return std::abs(globalCol - other.globalCol) <= 1 && std::abs(globalRow - other.globalRow) <= 1;
}

bool CellPosition::isOrthogonalNeighbourOf(const CellPosition& other) const {
    return std::abs(globalCol - other.globalCol) + std::abs(globalRow - other.globalRow) <= 1;
}

namespace {

// Whether a side between two neighbours is closed by either.
bool isClosed(int here, int there, IntVector2 step) {
    // A side is shared, so either slot can close it: for a step of (1, 0), right on this one or
    // left on the other is enough. A step of (1, 1) checks up and right here and down and left
    // there, and a single closed side blocks it. The two slots at the corner aren't asked.
    auto has = [&](int side, int opposite) { return (here & side) || (there & opposite); };
    return (step.y > 0 && has(Cell::up, Cell::down)) || (step.y < 0 && has(Cell::down, Cell::up)) ||
           (step.x > 0 && has(Cell::right, Cell::left)) || (step.x < 0 && has(Cell::left, Cell::right));
}

}

bool CellPosition::blockedByWall(const CellPosition& neighbour) const {
    // Only the signs of the step count, and nothing here checks that the slots touch; callers must
    // pass neighbours. willLink does check it.
    return isClosed(shuffleLockBit, neighbour.shuffleLockBit, IntVector2(neighbour) - IntVector2(*this));
}

bool CellPosition::willShuffle(const CellPosition& neighbour) const {
    return hasCell() && neighbour.hasCell() && !blockedByWall(neighbour);
}

bool CellPosition::willLink(const CellPosition& neighbour) const {
    // Uses the lock bits of the ground layers, not shuffleLockBit, so a wall that stops swaps
    // doesn't stop a match.
    return hasCell() && neighbour.hasCell() && isNeighborOf(neighbour) &&
           !isClosed(lockBit(), neighbour.lockBit(), IntVector2(neighbour) - IntVector2(*this));
}

void CellPosition::onTouchDown() {
    if (block_) block_->onTouchDown();
    onTouchDownEvent.raise(this);
}

void CellPosition::onTouchUp() {
    if (block_) block_->onTouchUp();
    onTouchUpEvent.raise(this);
}

void CellPosition::playWindAnimation() {
    if (!block_ || block_->isKindaCollapsing || block_->isTweening() || block_->isBeingInteractedWith())
        return;
    if (windAnimator) {
        windAnimator->node()->setActive(true);
        windAnimator->setTrigger("Play");
        // Indexed by the direction's integer value, so the four entries must keep the order of
        // GravityDir.
        static constexpr float angles[] = {-90, 180, 90, 0}; // by gravity
        windAnimator->node()->setLocalEuler({0, 0, angles[int(gravityDir)]});
    }
    // The wind effect above has already played; only the lean is left out for these blocks.
    if (!block_->dynamic() || block_->blockModel->view == "earthBlockView") return;
    BlockMover::lean(block_, gravityDir);
}

std::vector<Lock> lockAll(const CellPositions& positions) {
    std::vector<Lock> locks;
    // Locks are counted, so a position listed twice is locked twice. With null entries the result
    // is shorter than the list, and indices no longer match.
    for (auto& position : positions)
        if (position) locks.push_back(position->lock());
    return locks;
}

}
