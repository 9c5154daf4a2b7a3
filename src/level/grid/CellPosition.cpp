/*
 * Keeps the stack of blocks in one slot and passes hits through it to the ground. The stack is a
 * chain: block_ is the outermost block and each decoratedBlock the next one in, while their scene
 * nodes are nested the same way. Methods that change the chain first or along the way keep nodes
 * and links in step, and most report the change to the grid.
 */
#include "level/grid/CellPosition.h"

#include "engine/scene/Time.h"
#include "level/grid/InGameGrid.h"

namespace game {

DESCRIBE(CellPosition) { d.base<Scriptlet>(); }

void CellPosition::onCreate() {
    // Locks decide whether a position is free or shufflable, so a change of them counts as a
    // change of the grid.
    lockChangeEvent().add({this, [] { InGameGrid::NotifyGridOfChange(); }});
}

bool CellPosition::ContainsBlock(std::string_view view) const {
    for (auto block = block_; block; block = block->decoratedBlock)
        if (block->blockModel->View == view) return true;
    return false;
}

bool CellPosition::ContainsCell(std::string_view view) const {
    return std::ranges::any_of(cells, [&](auto& cell) { return cell->cellModel->View == view; });
}

std::vector<LifeRef<Block>> CellPosition::BlockStack() const {
    std::vector<LifeRef<Block>> stack;
    for (auto block = block_; block; block = block->decoratedBlock) stack.push_back(block);
    return stack;
}

// Replaces the link to the old stack without destroying it; null just empties the slot. The new
// block may bring a whole stack, so each of its blocks is told its position and the frame of the
// change.
void CellPosition::SetBlock(const LifeRef<Block>& block, Keep keep) {
    InGameGrid::NotifyGridOfChange();
    block_ = block;
    if (!block) return;
    block->node()->setParent(node(), keep);
    if (keep == Keep::Local) block->node()->setLocalPosition({});
    for (auto one = block; one; one = one->decoratedBlock) {
        one->cellPosition = this;
        one->onFrameChange = Time::frame();
    }
}

void CellPosition::AddBlockUnderBottom(const LifeRef<Block>& block) {
    if (!block_) return SetBlock(block);
    InGameGrid::NotifyGridOfChange();
    auto last = BlockStack().back();
    last->decoratedBlock = block;
    block->node()->setParent(last->node(), Keep::Local);
    block->node()->setLocalPosition({});
    block->cellPosition = this;
}

// The blocks keep their links, parent node and cellPosition; a following SetBlock() elsewhere
// renews them.
LifeRef<Block> CellPosition::TakeBlock() {
    InGameGrid::NotifyGridOfChange();
    freeSince = Time::now();
    return std::exchange(block_, nullptr);
}

void CellPosition::RemoveBlock(Block& block) {
    auto inner = std::exchange(block.decoratedBlock, nullptr);
    // The inner block moves to the parent and place of the dying one, or it would stay attached to
    // a node that goes away.
    if (inner) {
        inner->node()->setParent(block.node()->parent(), Keep::Local);
        inner->node()->setLocalPosition(block.node()->localPosition());
    }
    if (block_ == LifeRef<Block>(&block)) {
        block_ = inner;
        freeSince = Time::now();
        return;
    }
    // Not the outermost, so the block that covers it is sought and linked to the inner one. If
    // none is found, the chain stays as it is.
    for (auto one = block_; one; one = one->decoratedBlock)
        if (one->decoratedBlock == LifeRef<Block>(&block)) {
            one->decoratedBlock = inner;
            return;
        }
}

void CellPosition::Damage(DamageType type, bool isSilent) {
    if (!HasCell()) return;
    if (block_ && !block_->damage(type, isSilent)) return;
    if (type & DamageType::BlockOnly) return;
    // A copy, because Cell::Damage() erases a dying layer from cells during the loop.
    for (auto& cell : std::vector(cells))
        if (cell) cell->Damage();
}

// Walks inwards until a block decides: a collapsing one says no, a damageable one yes, and one
// that doesn't pass damage on says no. Only if all let it through does the ground decide, by a
// layer with lives left.
bool CellPosition::IsDamageable() const {
    for (auto block = block_; block; block = block->decoratedBlock) {
        if (block->isCollapsing() || block->IsKindaCollapsing) return false;
        if (block->blockModel->IsDamagable()) return true;
        if (!block->blockModel->DamageByPass) return false;
    }
    return std::ranges::any_of(cells, [](auto& cell) { return cell->lifeCount > 0; });
}

// A wall counts from either side. A diagonal step checks both directions: for (1, 1), Up or Right
// here, or Down or Left at the neighbour, is enough to block it.
bool CellPosition::BlockedByWall(const CellPosition& neighbour) const {
    auto isClosed = [&](int side, int opposite) {
        return (shuffleLockBit & side) || (neighbour.shuffleLockBit & opposite);
    };
    IntVector2 step = neighbour.place - place;
    return (step.y > 0 && isClosed(Up, Down)) || (step.y < 0 && isClosed(Down, Up)) ||
           (step.x > 0 && isClosed(Right, Left)) || (step.x < 0 && isClosed(Left, Right));
}

bool CellPosition::IsNeighborOf(const CellPosition& other) const {
    IntVector2 step = other.place - place;
    // Diagonals count, and so does the position itself, with step (0, 0).
    return std::abs(step.x) <= 1 && std::abs(step.y) <= 1;
}

bool CellPosition::IsOrthogonalNeighbourOf(const CellPosition& other) const {
    IntVector2 step = other.place - place;
    // A diagonal step sums to 2 and the position itself to 0, so neither counts.
    return std::abs(step.x) + std::abs(step.y) == 1;
}

bool CellPosition::IsShufflable() const {
    return block_ && !IsLock() && block_->dynamic() && !block_->UnShufflable() && !block_->isCollapsing() &&
           !block_->IsKindaCollapsing;
}

}
