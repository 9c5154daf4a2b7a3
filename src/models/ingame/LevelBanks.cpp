/*
 * Builds the banks of blocks and cells for a running level. Both go through withBuiltIn, which
 * puts the built-in models that the level lacks first and clones of the level's own behind them.
 */
#include "models/ingame/LevelBanks.h"

#include "models/elements/InGameModelsCollection.h"

namespace game {

namespace {

// The level's own models, and before them the built-in ones that it doesn't have.
template<class T> std::vector<std::shared_ptr<T>> withBuiltIn(const std::vector<std::shared_ptr<T>>& own) {
    auto& registry = InGameModelsCollection::instance();
    std::set<std::pair<std::string, int>> known;
    std::vector<std::shared_ptr<T>> models;
    int id = 0;
    for (auto& model : own) {
        // View and lives count together: a built-in model with one life is still added if the
        // level has that view only with three.
        known.insert({model->view, model->lifeCount});
        id = std::max(id, model->id);
    }
    for (auto& model : registry.getTypeModelCollection<T>()) {
        if (known.contains({model->view, model->lifeCount})) continue;
        // Counting on from the level's highest id keeps the two groups apart: after 1000 and 1003
        // the first built-in model gets 1004.
        model->id = ++id;
        models.push_back(model);
    }
    for (auto& one : own) {
        models.push_back(std::static_pointer_cast<T>(one->clone()));
        if (auto builtIn = registry.getModel(std::string_view(one->view))) models.back()->takeRow(*builtIn);
    }
    return models;
}

}

std::shared_ptr<BlockModelBank> makeBlockModelBank(const InGameModel& level) {
    return std::make_shared<BlockModelBank>(withBuiltIn(level.blockBank));
}

std::shared_ptr<ModelBank<CellModel>> makeCellModelBank(const InGameModel& level) {
    return std::make_shared<ModelBank<CellModel>>(withBuiltIn(level.cellBank));
}

}
