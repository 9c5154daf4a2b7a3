/*
 * Chooses the position that a rocket flies to. The constructor takes down the goals, the unlocked
 * positions and a random mood, avoidsTargets_, that holds for the whole object. Then
 * getTargetPosition lets each open goal add candidates to found_ by its kind, falls back on other
 * blocks if there are none, and draws one. As found_ and boxes_ only grow, a second call would
 * still draw from the finds of the first.
 */
#include "level/blocks/bonus/HelperTargets.h"

#include "engine/base/Random.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/goals/WinConditionGetSomeBlock.h"
#include "level/goals/WinConditionMakeSomeCell.h"

namespace game {

namespace {

bool collectsBlocks(const WinCondition& goal) {
    return dynamic_cast<const WinConditionGetSomeBlock*>(&goal) != nullptr;
}

bool isSpared(const CellPosition& position) {
    return position.block() && position.block()->blockModel->rocketAim == RocketAim::never;
}

bool holdsTargets(const CellPosition& position) {
    return position.block() && position.block()->blockModel->freesTargets;
}

bool isObstacle(const CellPosition& position) {
    auto& block = position.block();
    return block && block->blockModel->isObstacle && !block->blockModel->damageByPass;
}

}

// The upper bound of range is exclusive, as the draw of an index below relies on, so 7, 8 and 9
// out of ten numbers make it avoid targets. Forbidden are the types of collected blocks that have
// a helperView, also those of goals already reached.
HelperTargets::HelperTargets(const AbstractInGameCycleController& session)
    : grid_(*session.grid()), goals_(session.currentWinConditions()),
      openGoals_(session.currentUnexecutedWinConditions()), avoidsTargets_(Random::shared().range(0, 10) > 6),
      free_(grid_.currentSector().unlockedCellPositionList()) {
    for (auto& goal : goals_) {
        if (!collectsBlocks(*goal)) continue;
        for (auto& view : goal->targetViews())
            if (auto model = grid_.blockBank().getModelByView(view); model && !model->helperView.empty())
                forbiddenBlocks_.insert(model->type);
    }
}

Ref<CellPosition> HelperTargets::getTargetPosition() {
    for (auto& goal : openGoals_) {
        if (collectsBlocks(*goal))
            addForBlocks(*goal);
        else if (dynamic_cast<const WinConditionMakeSomeCell*>(goal.get()))
            addForNewGround(*goal);
        else if (goal->isCell() && !avoidsTargets_)
            addForGround(*goal);
    }
    // Noted before addAnyBlock fills the list. A rocket is stray only if no goal offered a
    // candidate and no open goal has anything left at the target either.
    bool isAny = found_.empty();
    if (isAny) addAnyBlock();
    if (found_.empty()) return nullptr;
    auto target = found_[size_t(Random::shared().range(0, int(found_.size())))];
    isStray_ = isAny && std::ranges::none_of(openGoals_, [&](auto& goal) { return goal->isLeftAt(*target); });
    return target;
}

// A position that serves two goals is listed once, so its chance in the draw doesn't double.
void HelperTargets::add(const Ref<CellPosition>& position) {
    if (!std::ranges::count(found_, position)) found_.push_back(position);
}

// The first view of the goal stands for all when its model is looked up. Without a model the goal
// adds nothing.
void HelperTargets::addForBlocks(const WinCondition& goal) {
    auto model = grid_.blockBank().getModelByView(goal.targetViews().front());
    if (!model) return;
    for (auto& position : free_) {
        auto& block = position->block();
        if (!block) continue;
        bool isTarget = goal.isMatchedTarget(*position);
        if (model->lifeCount < 0) { // it falls to its goal
            if (!isTarget || forbiddenBlocks_.contains(block->blockModel->type)) continue;
            // A target that can't be hit itself is helped by clearing its way down.
            if (block->lifeCount < 1 || isSpared(*position))
                addBelow(*position);
            else
                add(position);
            continue;
        }
        if (isTarget && !model->helperView.empty()) boxes_.push_back(position);
        // In the avoiding mood only obstacles that neither are nor hold targets will do. Otherwise
        // it takes targets and what holds them. Positions that can produce the block are welcome
        // in both moods.
        bool isUseful = avoidsTargets_
                            ? !isTarget && isObstacle(*position) && !holdsTargets(*position)
                            : (isTarget || holdsTargets(*position)) && validateBlockAsTarget(*position);
        if (isUseful || (position->canProduceBlock(*model) && !isSpared(*position))) add(position);
    }
}

// What lies in its way down.
void HelperTargets::addBelow(const CellPosition& position) {
    size_t most = free_.size(); // ways may run in circles
    for (auto next = position.cpFallTo; next && most > 0; next = next->cpFallTo, --most) {
        if (!avoidsTargets_ && validateBlockAsTarget(*next))
            add(next);
        else if (next->block() && next->hasCell() && next->cells().front()->lifeCount < 0)
            return;
    }
}

// For a carpet, positions that match the goal or hold targets are useful, or in the avoiding mood
// obstacles that have nothing to do with a goal. For other cells it is those that don't match.
void HelperTargets::addForNewGround(const WinCondition& goal) {
    bool isCarpet = goal.targetViews().front() == CarpetCellModel::carpetView;
    if (isCarpet && goals_.size() == 1) {
        for (auto& position : free_)
            if (goal.isMatchedTarget(*position) && isObstacle(*position)) add(position);
        // With a single goal nothing else has added to the list, so any entry is a matching
        // obstacle, and these are enough.
        if (!found_.empty()) return;
    }
    for (auto& position : free_) {
        if (!position->hasCell()) continue;
        bool isThere = goal.isMatchedTarget(*position), holds = holdsTargets(*position);
        bool isUseful = !isCarpet        ? !isThere
                        : avoidsTargets_ ? isObstacle(*position) && !holds && !isBlockOfGoal(*position)
                                         : isThere || holds;
        if (isUseful) add(position);
    }
}

void HelperTargets::addForGround(const WinCondition& goal) {
    auto isWanted = [&](auto& cell) { return goal.isMatchedTarget(cell->cellModel->view); };
    for (auto& position : free_)
        if (std::ranges::any_of(position->cells(), isWanted) && validateCellAsTarget(*position))
            add(position);
    // These lie under several positions at once. Each adds only the last one that is valid, so a
    // large one doesn't outweigh the rest, and none if addForBlocks has listed that position as a
    // box.
    for (auto& find : grid_.nonGridCells) {
        if (!isWanted(find)) continue;
        auto above = find->observingCellPositions();
        std::erase_if(above, [&](auto& position) {
            return !position->isInActiveSector() || !validateCellAsTarget(*position);
        });
        if (!above.empty() && !std::ranges::count(boxes_, above.back())) add(above.back());
    }
}

// Leaves out blocks that an open goal collects, as the goals have already passed them over.
void HelperTargets::addAnyBlock() {
    for (auto& position : free_) {
        auto& block = position->block();
        bool isWanted = std::ranges::any_of(openGoals_, [&](auto& goal) {
            return block && collectsBlocks(*goal) && goal->isMatchedTarget(block->blockModel->view);
        });
        if (block && block->lifeCount > 0 && !isSpared(*position) && !isWanted) add(position);
    }
}

bool HelperTargets::isBlockOfGoal(const CellPosition& position) const {
    return position.block() && std::ranges::any_of(goals_, [&](auto& goal) {
               return collectsBlocks(*goal) && goal->isMatchedTarget(position.block()->blockModel->view);
           });
}

// Some of what holds targets loses no lives.
bool HelperTargets::validateBlockAsTarget(const CellPosition& position) const {
    auto& block = position.block();
    if (!block || position.isLock() || isSpared(position)) return false;
    auto& model = *block->blockModel;
    return (model.rocketAim != RocketAim::lastLife || block->lifeCount <= 1) &&
           (block->lifeCount > 0 || model.freesTargets) && !forbiddenBlocks_.contains(model.type);
}

bool HelperTargets::validateCellAsTarget(const CellPosition& position) {
    return position.hasCell() && !position.isLock() && !isSpared(position);
}

// Tells whether more than one life is left, so that a later rocket finds something too. A block
// with 1 life over another with 1 gives 2 and passes, while 1 life on a single cell with 1 does
// not. Layers that aren't there count as 0.
bool HelperTargets::validateCellPosAsDelayedTarget(const CellPosition& position) {
    if (!position.hasCell()) return false;
    auto& cells = position.cells();
    auto stack = position.blockStack();
    int top = stack.empty() ? 0 : stack[0]->lifeCount, inner = stack.size() > 1 ? stack[1]->lifeCount : 0;
    int ground = cells.size() > 1 ? cells[1]->lifeCount : 0;
    return cells[0]->lifeCount > 1 || top > 1 || top + inner > 1 || top + ground > 1;
}

}
