/*
 * At the start of each step the goals still open are gone through, and an Error is thrown for one
 * that wants more than the board holds when nothing can bring more. init has to come first, as it
 * keeps the session that the other methods read and hooks check onto its startStep. check counts
 * with countHere and turns to comesAnew just when the count falls short. Both leave it to the goal
 * which views match.
 */
#include "tests/tools/levels/LostThings.h"

#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "level/generation/BlockGeneratorCell.h"
#include "level/goals/WinConditionGetSomeBlock.h"
#include "level/goals/WinConditionGetSomeCell.h"

namespace game {

DESCRIBE(LostThings) { d.base<Scriptlet>(); }

void LostThings::init(Ref<FMInGameCycleController> session) {
    session_ = std::move(session);
    session_->startStep.add({this, &LostThings::check});
}

void LostThings::check() const {
    for (auto& goal : session_->currentUnexecutedWinConditions()) {
        if (!std::dynamic_pointer_cast<WinConditionGetSomeBlock>(goal) &&
            !std::dynamic_pointer_cast<WinConditionGetSomeCell>(goal))
            continue; // such as the way home
        // With 5 remaining and 5 here, comesAnew isn't asked; with 4 here, one source of more is
        // enough to pass.
        if (int here = countHere(*goal); here < goal->remaining() && !comesAnew(*goal))
            throw Error(Text::format("after {0} moves {1} more {2} are wanted, but {3} are left",
                                     session_->currentStep(), goal->remaining(), goal->targetViews()[0],
                                     here));
    }
}

int LostThings::countHere(const WinCondition& goal) const {
    int count = 0;
    auto counts = [&](auto& block) { return goal.isMatchedTarget(block->blockModel->view); };
    for (auto& position : session_->grid()->globalCellPositionList()) {
        if (goal.isCell()) {
            count += goal.isLeftAt(*position);
            continue;
        }
        // A matching block that holds two matching ones adds 3. Inner blocks are looked at one
        // level deep.
        for (auto& block : position->blockStack())
            count += counts(block) + int(std::ranges::count_if(block->innerBlocks(), counts));
        // The queue holds ids and no blocks yet, so the view comes from the bank's model.
        if (position->generator)
            for (auto& stack : position->generator->forcedGenerationBlockQueue)
                count += int(std::ranges::count_if(stack, [&](int id) {
                    return goal.isMatchedTarget(session_->grid()->blockBank().getModelById(id)->view);
                }));
    }
    return count;
}

bool LostThings::comesAnew(const WinCondition& goal) const {
    auto& grid = *session_->grid();
    auto isWanted = [&](const std::string& view) { return goal.isMatchedTarget(view); };
    for (auto& model : grid.level().blockBank)
        if (isWanted(model->view) && (model->isBasicColored() || grid.level().arisingModel ||
                                      session_->collapseSolver()->generation().canBlockBeGenerated(*model)))
            return true;
    // At step 7 an event of move 7 still counts as to come, one of move 6 doesn't.
    for (auto& event : grid.level().events)
        if (event.moveNumber >= session_->currentStep() && isWanted(event.type)) return true;
    auto makes = [&](const GridObjectModel& model) {
        return std::ranges::any_of(model.makes, isWanted) ||
               std::ranges::any_of(model.chosenToMake(),
                                   [&](int id) { return isWanted(grid.blockBank().getModelById(id)->view); });
    };
    return std::ranges::any_of(grid.globalCellPositionList(), [&](auto& position) {
        return std::ranges::any_of(position->cells(), [&](auto& cell) { return makes(*cell->cellModel); }) ||
               std::ranges::any_of(position->blockStack(),
                                   [&](auto& block) { return makes(*block->blockModel); });
    });
}

}
