/*
 * Adapts the common in-game models to this game: one resource gets another name, and the modules
 * may add their links.
 */
#include "models/config/RuxaGEModelManager.h"

#include "data/gem/GEModule.h"
#include "data/resources/ResourceModel.h"
#include "models/config/RuxaResources.h"

namespace game {

std::shared_ptr<GEModel> RuxaGEModelManager::getModelByName(const Type& modelType,
                                                            const std::string& name) const {
    bool isStar = &modelType == &Type::of<ResourceModel>() && name == Resources::starResourceName;
    return InGameGEModelManager::getModelByName(modelType, isStar ? RuxaResources::rumResourceName : name);
}

void RuxaGEModelManager::linkModels() {
    InGameGEModelManager::linkModels();
    // The modules come last, so they find levels, episodes and seasons already joined.
    for (auto& module : GEModule::all()) module->linkModels(*this);
}

}
