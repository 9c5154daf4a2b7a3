/*
 * Describes the plain settings of a level, searches its banks and goals, and copies it. The
 * searches go through a list from its start and give null when nothing fits. Models are held by
 * shared pointers, so what a search returns is the level's own model and changing it changes the
 * level.
 */
#include "models/ingame/InGameModel.h"

namespace game {

DESCRIBE(InGameModel) {
    using M = InGameModel;
    // Only the fields named here take part in StoredModel's JSON and comparison. The lists of
    // positions, banks, goals and hints have no tag, so levels that differ only in those are
    // equal.
    d.base<StoredModel>().creates<BaseModel>();
    d.field("Name", &M::name).tag(modelField, "name");
    d.field("ApiVersion", &M::apiVersion).tag(modelField, "inGameModelFormatVersion");
    d.field("GridWidth", &M::gridWidth).tag(modelField, "gridWidth");
    d.field("GridHeight", &M::gridHeight).tag(modelField, "gridHeight");
    d.field("Attempts", &M::attempts).tag(modelField, "attempts");
    d.field("GoldMultiplier", &M::goldMultiplier).tag(modelField, "goldMultiplier");
    d.field("AccumulatableBoostAmount", &M::accumulatableBoostAmount)
        .tag(modelField, "accumulatableBoostAmount");
    d.field("IsAdaptivityEnabled", &M::isAdaptivityEnabled).tag(modelField, "isAdaptivityEnabled");
    d.field("MaxSameInColumn", &M::maxSameInColumn).tag(modelField, "maxSameInColumn");
    d.field("LimitTargetGeneration", &M::limitTargetGeneration).tag(modelField, "limitTargetGeneration");
    d.field("DisableFlyThroughHoles", &M::disableFlyThroughHoles).tag(modelField, "disableFlyThroughHoles");
    d.field("SectorTransitionThreshold", &M::sectorTransitionThreshold)
        .tag(modelField, "sectorTransitionThreshold");
    d.field("_NightModeOn", &M::nightModeOn).tag(modelField, "NightModeOn");
    d.field("WindAnimation", &M::windAnimation).tag(modelField, "WindAnim");
}

bool InGameModel::isTimed() const {
    return std::ranges::any_of(gameResourceModels, [](auto& one) {
        return std::dynamic_pointer_cast<TimesInGameResourceModel>(one) != nullptr;
    });
}

std::shared_ptr<BlockModel> InGameModel::getBlockModel(std::string_view view, int lifeCount) const {
    auto found = std::ranges::find_if(blockBank, [&](auto& block) {
        // Blocks of one view may differ in their lives: with lifeCount 2 only a block with exactly
        // 2 fits, and with -1 the first of that view does.
        return block->view == view && (lifeCount == -1 || block->lifeCount == lifeCount);
    });
    return found == blockBank.end() ? nullptr : *found;
}

std::shared_ptr<CellModel> InGameModel::getCellModel(std::string_view view) const {
    auto found = std::ranges::find_if(cellBank, [&](auto& cell) { return cell->view == view; });
    return found == cellBank.end() ? nullptr : *found;
}

std::shared_ptr<CellPositionModel> InGameModel::getCellPositionByCoordinates(int column, int row) const {
    auto found = std::ranges::find_if(cellPositionModels,
                                      [&](auto& one) { return one->column == column && one->row == row; });
    return found == cellPositionModels.end() ? nullptr : *found;
}

std::vector<int> InGameModel::getStarWinConditionsId() const {
    std::vector<int> ids;
    // The stars are the goals of the score kind, and their ids come in the order of the goals.
    for (auto& goal : winConditionModels)
        if (std::dynamic_pointer_cast<ScoreWinConditionModel>(goal)) ids.push_back(goal->id);
    return ids;
}

namespace {

// Puts a clone in place of each pointer. The lists must hold no null, and clone must keep the
// class for the cast to be right.
template<class T> void cloneEach(std::vector<std::shared_ptr<T>>& models) {
    for (auto& model : models) model = std::static_pointer_cast<T>(model->clone());
}

}

std::shared_ptr<InGameModel> InGameModel::deepClone() const {
    // The copy constructor copies pointers, so at this point both levels share their models, and
    // the lines below part them. A new list of shared models needs a line here too, or changes to
    // the copy would reach the original. Members held by value are already separate.
    auto copy = std::make_shared<InGameModel>(*this);
    cloneEach(copy->cellPositionModels);
    cloneEach(copy->cellBank);
    cloneEach(copy->blockBank);
    cloneEach(copy->gameResourceModels);
    cloneEach(copy->winConditionModels);
    cloneEach(copy->generationRulesModels);
    cloneEach(copy->conveyers);
    if (arisingModel)
        copy->arisingModel = std::static_pointer_cast<InGameArisingModel>(arisingModel->clone());
    return copy;
}

}
