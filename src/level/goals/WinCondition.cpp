/*
 * Creates the goals of a level from their models and keeps their progress. create() picks the
 * class by the model's tag, lets readModel() set views and amount through aimAt(), then calls
 * start(). Later progress comes in through count(), either directly or from land() when a flying
 * element has arrived.
 */
#include "level/goals/WinCondition.h"

#include "core/registry/Subclasses.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

std::shared_ptr<WinCondition> WinCondition::create(const std::shared_ptr<WinConditionModel>& model,
                                                   const Ref<InGameGrid>& grid) {
    static const auto kinds = Subclasses<WinCondition>::by(elementType);
    auto kind = kinds.find(Type::of(*model).tag(elementType));
    if (kind == kinds.end()) return nullptr;
    auto goal = kind->second->create<WinCondition>();
    goal->winConditionModel = model;
    goal->grid_ = grid;
    goal->readModel();
    // Must come before start(): a goal without targets is dropped before it follows anything. Code
    // after this may rely on a first view.
    if (goal->views_.empty()) return nullptr;
    goal->start();
    return goal;
}

void WinCondition::aimAt(int amount, std::vector<std::string> views) {
    views_ = std::move(views);
    setRequired(amount, 0);
}

bool WinCondition::isMatchedTarget(const std::string& view) const {
    const std::string& family = InGameModelsCollection::instance().countsAs(view);
    return std::ranges::any_of(views_, [&](auto& target) { return target == view || target == family; });
}

CellPositions WinCondition::servingPositions() const {
    auto positions = grid_->currentSector().allCellPositionList();
    std::erase_if(positions, [this](auto& position) { return !isMatchedTarget(*position); });
    return positions;
}

void WinCondition::setRequired(int amount, int done) {
    required_ = amount;
    // Never negative: 12 done of 10 leaves 0.
    remaining_ = std::max(0, amount - done);
    progressChanged.raise();
}

void WinCondition::land() {
    --flying_;
    count();
}

void WinCondition::count(int amount) {
    // A reached goal ignores further counts, so that onComplete() isn't repeated by late landings.
    if (checkOnWin()) return;
    remaining_ = std::max(0, remaining_ - amount);
    if (checkOnWin()) onComplete();
    progressChanged.raise();
}

}
