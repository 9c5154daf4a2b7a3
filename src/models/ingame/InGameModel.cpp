#include "models/ingame/InGameModel.h"

namespace game {

DESCRIBE(InGameModel) {
    using M = InGameModel;
    d.base<StoredModel>().creates<BaseModel>();
    d.field("Name", &M::Name).tag(ModelField, "name");
    d.field("ApiVersion", &M::ApiVersion).tag(ModelField, "inGameModelFormatVersion");
    d.field("GridWidth", &M::GridWidth).tag(ModelField, "gridWidth");
    d.field("GridHeight", &M::GridHeight).tag(ModelField, "gridHeight");
    d.field("Attempts", &M::Attempts).tag(ModelField, "attempts");
    d.field("GoldMultiplier", &M::GoldMultiplier).tag(ModelField, "goldMultiplier");
    d.field("AccumulatableBoostAmount", &M::AccumulatableBoostAmount)
        .tag(ModelField, "accumulatableBoostAmount");
    d.field("IsAdaptivityEnabled", &M::IsAdaptivityEnabled).tag(ModelField, "isAdaptivityEnabled");
    d.field("MaxSameInColumn", &M::MaxSameInColumn).tag(ModelField, "maxSameInColumn");
    d.field("LimitTargetGeneration", &M::LimitTargetGeneration).tag(ModelField, "limitTargetGeneration");
    d.field("DisableFlyThroughHoles", &M::DisableFlyThroughHoles).tag(ModelField, "disableFlyThroughHoles");
    d.field("SectorTransitionThreshold", &M::SectorTransitionThreshold)
        .tag(ModelField, "sectorTransitionThreshold");
    d.field("_NightModeOn", &M::_NightModeOn).tag(ModelField, "NightModeOn");
    d.field("WindAnimation", &M::WindAnimation).tag(ModelField, "WindAnim");
}

bool InGameModel::IsTimed() const {
    return std::ranges::any_of(GameResourceModels, [](auto& one) {
        return std::dynamic_pointer_cast<TimesInGameResourceModel>(one) != nullptr;
    });
}

std::shared_ptr<BlockModel> InGameModel::GetBlockModel(std::string_view view, int lifeCount) const {
    auto found = std::ranges::find_if(BlockBank, [&](auto& block) {
        return block->View == view && (lifeCount == -1 || block->LifeCount == lifeCount);
    });
    return found == BlockBank.end() ? nullptr : *found;
}

std::shared_ptr<CellModel> InGameModel::GetCellModel(std::string_view view) const {
    auto found = std::ranges::find_if(CellBank, [&](auto& cell) { return cell->View == view; });
    return found == CellBank.end() ? nullptr : *found;
}

std::shared_ptr<CellPositionModel> InGameModel::GetCellPositionByCoordinates(int column, int row) const {
    auto found = std::ranges::find_if(CellPositionModels,
                                      [&](auto& one) { return one->Column == column && one->Row == row; });
    return found == CellPositionModels.end() ? nullptr : *found;
}

std::vector<int> InGameModel::getStarWinConditionsId() const {
    std::vector<int> ids;
    for (auto& goal : WinConditionModels)
        if (std::dynamic_pointer_cast<ScoreWinConditionModel>(goal)) ids.push_back(goal->Id);
    return ids;
}

namespace {

template<class T> void cloneEach(std::vector<std::shared_ptr<T>>& models) {
    for (auto& model : models) model = std::static_pointer_cast<T>(model->Clone());
}

}

std::shared_ptr<InGameModel> InGameModel::DeepClone() const {
    auto copy = std::make_shared<InGameModel>(*this);
    cloneEach(copy->CellPositionModels);
    cloneEach(copy->CellBank);
    cloneEach(copy->BlockBank);
    cloneEach(copy->GameResourceModels);
    cloneEach(copy->WinConditionModels);
    cloneEach(copy->GenerationRulesModels);
    cloneEach(copy->Conveyers);
    if (ArisingModel)
        copy->ArisingModel = std::static_pointer_cast<InGameArisingModel>(ArisingModel->Clone());
    return copy;
}

}
