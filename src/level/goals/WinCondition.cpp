#include "level/goals/WinCondition.h"

#include "level/goals/WinConditionGetSomeBlock.h"
#include "level/goals/WinConditionGetSomeCell.h"
#include "level/goals/WinConditionMakeSomeCell.h"
#include "level/goals/WinConditionScoresOnStars.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

std::shared_ptr<WinCondition> WinCondition::create(const std::shared_ptr<WinConditionModel>& model,
                                                   const Ref<InGameGrid>& grid) {
    std::shared_ptr<WinCondition> goal;
    int amount = 0;
    std::vector<std::string> views;
    auto addTarget = [&](const std::shared_ptr<GridObjectModel>& target) {
        if (target) views.push_back(target->view);
    };
    if (auto* blocks = dynamic_cast<const BlockWinConditionModel*>(model.get())) {
        goal = std::make_shared<WinConditionGetSomeBlock>();
        amount = blocks->targetBlockCount;
        for (int id : blocks->targetBlocks) addTarget(grid->level().getBlockModelByID(id));
    } else if (auto* cells = dynamic_cast<const CellWinConditionModel*>(model.get())) {
        if (dynamic_cast<const MakeCellWinConditionModel*>(cells))
            goal = std::make_shared<WinConditionMakeSomeCell>();
        else
            goal = std::make_shared<WinConditionGetSomeCell>();
        amount = cells->targetCellCount;
        for (int id : cells->targetCells) addTarget(InGameModel::byId(grid->level().cellBank, id));
    } else if (auto* score = dynamic_cast<const ScoreWinConditionModel*>(model.get())) {
        goal = std::make_shared<WinConditionScoresOnStars>();
        amount = score->targetScore;
        views = {WinConditionScoresOnStars::view};
    }
    if (views.empty()) return nullptr;
    goal->views_ = std::move(views);
    goal->winConditionModel = model;
    goal->grid_ = grid;
    goal->setRequired(amount, 0);
    goal->start();
    return goal;
}

bool WinCondition::isMatchedTarget(const std::string& view) const {
    const std::string& family = InGameModelsCollection::instance().countsAs(view);
    return std::ranges::any_of(views_, [&](auto& target) { return target == view || target == family; });
}

void WinCondition::setRequired(int amount, int done) {
    required_ = amount;
    remaining_ = std::max(0, amount - done);
    progressChanged.raise();
}

void WinCondition::land() {
    --flying_;
    count();
}

void WinCondition::count(int amount) {
    if (checkOnWin()) return;
    remaining_ = std::max(0, remaining_ - amount);
    if (checkOnWin()) onComplete();
    progressChanged.raise();
}

}
