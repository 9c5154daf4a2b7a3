#include "models/ingame/LevelBanks.h"

#include "models/elements/InGameModelsCollection.h"

namespace game {

std::shared_ptr<BlockModelBank> makeBlockModelBank(const InGameModel& level) {
    std::vector<std::shared_ptr<BlockModel>> models;
    std::set<std::string> views;
    int id = 0;
    for (auto& own : level.blockBank) {
        auto model = std::static_pointer_cast<BlockModel>(own->clone());
        auto builtIn = std::dynamic_pointer_cast<BlockModel>(
            InGameModelsCollection::instance().getModel(std::string_view(own->view)));
        if (builtIn) model->takeRow(*builtIn);
        views.insert(model->view);
        id = std::max(id, model->id);
        models.push_back(model);
    }
    for (auto& model : InGameModelsCollection::instance().getTypeModelCollection<BlockModel>()) {
        if (views.contains(model->view)) continue;
        model->id = ++id;
        models.push_back(model);
    }
    return std::make_shared<BlockModelBank>(std::move(models));
}

}
