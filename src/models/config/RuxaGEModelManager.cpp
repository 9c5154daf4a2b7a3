#include "models/config/RuxaGEModelManager.h"

#include "data/gem/GEModule.h"
#include "data/resources/ResourceModel.h"
#include "models/config/RuxaResources.h"

namespace game {

std::shared_ptr<GEModel> RuxaGEModelManager::getModelByName(const Type& modelType,
                                                            const std::string& name) const {
    bool isStar = &modelType == &Type::of<ResourceModel>() && name == Resources::StarResourceName;
    return InGameGEModelManager::getModelByName(modelType, isStar ? RuxaResources::RumResourceName : name);
}

void RuxaGEModelManager::LinkModels() {
    InGameGEModelManager::LinkModels();
    for (auto& module : GEModule::All()) module->LinkModels(*this);
}

}
