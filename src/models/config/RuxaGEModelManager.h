// The model manager of this game.
#pragma once

#include "models/config/InGameGEModelManager.h"

namespace game {

class RuxaGEModelManager : public InGameGEModelManager {
public:
    using InGameGEModelManager::InGameGEModelManager;

    // The resource "star" is called "rum" here.
    std::shared_ptr<GEModel> getModelByName(const Type& modelType, const std::string& name) const override;

    void linkModels() override;
};

}
