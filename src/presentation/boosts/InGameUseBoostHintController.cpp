/*
 * Suggests a tool when one hit with it would complete the last required goal. A step that starts
 * with few moves left sets a timer; showHint then checks that the tool can be used and that target
 * finds a place, lights the button and outlines the place. hideHint takes all of it back when an
 * action sequence or the next step starts. While the hint stands, a lock on the idle time holds
 * back other hints.
 */
#include "presentation/boosts/InGameUseBoostHintController.h"

#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/resources/ResourceUserData.h"
#include "level/blocks/special/CompositeBlock.h"
#include "level/boosts/LocalBoost.h"
#include "presentation/hints/CellPositionMoveHintManager.h"

namespace game {

DESCRIBE(InGameUseBoostHintController) {
    d.base<Scriptlet>();
    d.field("resourceName", &InGameUseBoostHintController::resourceName).tag("names", "resources");
}

void InGameUseBoostHintController::onStart() {
    session_ = S::di<FMInGameCycleController>();
    if (DebugModel::disableHints) return;
    session_->startStep.add({this, &InGameUseBoostHintController::onStartStep});
    session_->actionSequenceStarted.add({this, &InGameUseBoostHintController::hideHint});
}

void InGameUseBoostHintController::onStartStep() {
    hideHint();
    auto* moves = InGameResource::movesOf(session_->currentInGameResources());
    // Three moves left start the timer, four don't; a level that has no moves to count gets no
    // hint.
    if (moves && moves->amount() <= showStep) wait();
}

void InGameUseBoostHintController::wait() {
    wait_ = Tween::call(node(), startTime, {this, &InGameUseBoostHintController::showHint});
}

void InGameUseBoostHintController::showHint() {
    auto boosts = S::di<BoostSwitcher>();
    auto tool = boosts->boostFor(resourceName);
    auto button = std::ranges::find(boosts->buttonMap, tool, &BoostSwitcher::Button::boost);
    if (!tool || button == boosts->buttonMap.end() || !boosts->isOpen(*tool)) return;
    bool isFree = session_->isUserInterventionAwaiting() && !boosts->currentActivatedBoost();
    // Only this case tries again after another startTime. The other reasons to give up hold until
    // the next step.
    if (!isFree || boosts->isLocked(*tool)) return wait(); // something else is explained
    auto owned = tool->skill() ? tool->skill()->resourceUserData() : nullptr;
    auto place = owned && owned->value() > 0 ? target() : nullptr;
    if (!place) return;
    isShown_ = true;
    others_ = session_->idleTime()->lockHints();
    button_ = button->button->get<BoostButton>();
    button_->isSuggested = true;
    if (auto outline = S::di<CellPositionMoveHintManager>()) {
        // Clears an outline that may still be there before drawing its own.
        outline->hideHint();
        outline->showHint({place}, true);
    }
}

void InGameUseBoostHintController::hideHint() {
    // Cancelled before the test below, because the timer can be running while nothing is shown.
    // The test then keeps it from removing an outline that it hasn't drawn.
    wait_.cancel();
    if (!std::exchange(isShown_, false)) return;
    others_.release();
    if (button_) button_->isSuggested = false;
    if (auto outline = S::di<CellPositionMoveHintManager>()) outline->hideHint();
}

bool InGameUseBoostHintController::isFinishedAt(const CellPosition& position,
                                                const WinCondition& goal) const {
    auto& block = position.block();
    // For a goal of blocks, the block itself has to be the target and on its last life. Composite
    // blocks are left out.
    if (!goal.isCell())
        return block && block->isDamagable && block->lifeCount <= 1 && !block.as<CompositeBlock>() &&
               goal.isMatchedTarget(block->blockModel->view);
    auto& ground = position.cells();
    // For a goal of cells only the first one counts, with exactly one life left, under a plain
    // coloured block.
    return !ground.empty() && ground[0]->lifeCount == 1 && goal.isMatchedTarget(ground[0]->cellModel->view) &&
           block && block->blockModel->isBasicColored(); // it lets the hit through
}

// What can't be hit falls into a net below as soon as nothing lies between.
bool InGameUseBoostHintController::isCaughtWithout(const CellPosition& position,
                                                   const WinCondition& goal) const {
    // Hitting the plain block in the net's position makes room, and the target directly above
    // drops in. This works for goals of blocks only.
    auto& above = position.cpFallFrom;
    return position.catchCell && position.block() && position.block()->blockModel->isBasicColored() &&
           above && above->block() && !goal.isCell() &&
           goal.isMatchedTarget(above->block()->blockModel->view);
}

Ref<CellPosition> InGameUseBoostHintController::target() const {
    std::shared_ptr<WinCondition> last;
    for (auto& goal : session_->currentUnexecutedWinConditions()) {
        if (!goal->winConditionModel->required) continue;
        // A second open required goal, or one that lacks more than one piece, can't be met by one
        // hit: remaining 1 goes on, remaining 2 ends the search. Optional goals were skipped
        // above.
        if (last || goal->remaining() > 1) return nullptr;
        last = goal;
    }
    auto tool = S::di<BoostSwitcher>()->boostFor(resourceName).as<LocalBoost>();
    if (!last || !tool) return nullptr;
    // The first match in the order of the list wins. The tool is asked as well, since a fitting
    // place is of no use if it finds no targets there.
    for (auto& place : session_->grid()->currentSector().allCellPositionList())
        if ((isFinishedAt(*place, *last) || isCaughtWithout(*place, *last)) &&
            !tool->getTargetCellPositions(*place).empty())
            return place;
    return nullptr;
}

}
