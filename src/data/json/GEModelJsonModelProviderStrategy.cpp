#include "data/json/GEModelJsonModelProviderStrategy.h"

#include "core/json/JSON.h"
#include "core/registry/ComponentProvider.h"
#include "core/util/Guid.h"

namespace game {

GEModelJsonModelProviderStrategy::GEModelJsonModelProviderStrategy()
    : factories_(D::i<ModelFactoryProvider>()) {}

std::shared_ptr<BaseModel> GEModelJsonModelProviderStrategy::createModel(const JSONNode& modelJson,
                                                                         const Type& modelType) const {
    int id = JSON::isNull(modelJson, "id") ? 0 : modelJson["id"].asInt();
    std::string name = JSON::isNull(modelJson, "name") ? newGuid() : modelJson["name"].value();
    return factories_->getModelFactory(modelType).createModel(modelType, id, name);
}

std::shared_ptr<BaseModel> GEModelJsonModelProviderStrategy::parseJson(const JSONNode& modelJson,
                                                                       const Type& modelType,
                                                                       const Value& arg) const {
    auto model = ReflectionJsonModelProviderStrategy::parseJson(modelJson, modelType, arg);
    static_cast<GEModel&>(*model).setStatus(GEModel::GEMStatus::Actual);
    return model;
}

}
