#include "models/ingame/LevelBanks.h"

#include "models/elements/InGameModelsCollection.h"

namespace game {

std::shared_ptr<BlockModelBank> makeBlockModelBank(const InGameModel& level) {
    std::vector<std::shared_ptr<BlockModel>> models;
    std::set<std::string> views;
    int id = 0;
    for (auto& own : level.BlockBank) {
        auto model = std::static_pointer_cast<BlockModel>(own->Clone());
        auto builtIn = std::dynamic_pointer_cast<BlockModel>(
            InGameModelsCollection::Instance().GetModel(std::string_view(own->View)));
        if (builtIn) { // level files don't hold these
            model->IsLinkbitComboDamage = builtIn->IsLinkbitComboDamage;
            model->unShufflable = builtIn->unShufflable;
        }
        views.insert(model->View);
        id = std::max(id, model->Id);
        models.push_back(model);
    }
    for (auto& model : InGameModelsCollection::Instance().GetTypeModelCollection<BlockModel>()) {
        if (views.contains(model->View)) continue;
        model->Id = ++id;
        models.push_back(model);
    }
    return std::make_shared<BlockModelBank>(std::move(models));
}

}
