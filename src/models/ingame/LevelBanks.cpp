#include "models/ingame/LevelBanks.h"

#include "models/elements/InGameModelsCollection.h"

namespace game {

namespace {

template<class T> void addBuiltIn(std::vector<std::shared_ptr<T>>& models) {
    std::set<std::string> views;
    int id = 0;
    for (auto& model : models) {
        views.insert(model->view);
        id = std::max(id, model->id);
    }
    for (auto& model : InGameModelsCollection::instance().getTypeModelCollection<T>()) {
        if (views.contains(model->view)) continue;
        model->id = ++id;
        models.push_back(model);
    }
}

}

std::shared_ptr<BlockModelBank> makeBlockModelBank(const InGameModel& level) {
    std::vector<std::shared_ptr<BlockModel>> models;
    for (auto& own : level.blockBank) {
        auto model = std::static_pointer_cast<BlockModel>(own->clone());
        auto builtIn = std::dynamic_pointer_cast<BlockModel>(
            InGameModelsCollection::instance().getModel(std::string_view(own->view)));
        if (builtIn) model->takeRow(*builtIn);
        models.push_back(model);
    }
    addBuiltIn(models);
    return std::make_shared<BlockModelBank>(std::move(models));
}

std::shared_ptr<ModelBank<CellModel>> makeCellModelBank(const InGameModel& level) {
    auto models = level.cellBank;
    addBuiltIn(models);
    return std::make_shared<ModelBank<CellModel>>(std::move(models));
}

}
