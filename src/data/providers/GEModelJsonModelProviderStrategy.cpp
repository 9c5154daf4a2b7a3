/*
 * Makes game models from JSON in two steps that the base class runs. Its ParseJson calls back into
 * CreateModel here, where the factory for the type builds the object from id and name, and then
 * sets the remaining properties by reflection. The finished model is marked as Actual.
 */
#include "data/providers/GEModelJsonModelProviderStrategy.h"

#include "core/json/JSON.h"
#include "core/registry/ComponentProvider.h"
#include "core/util/Guid.h"

namespace game {

GEModelJsonModelProviderStrategy::GEModelJsonModelProviderStrategy()
    : factories_(D::I<ModelFactoryProvider>()) {}

std::shared_ptr<BaseModel> GEModelJsonModelProviderStrategy::CreateModel(const JSONNode& modelJson,
                                                                         const Type& modelType) const {
    // Without an id the model gets 0; without a name it gets a new GUID, so that nameless models
    // don't share one.
    int id = JSON::IsNull(modelJson, "id") ? 0 : modelJson["id"].AsInt();
    std::string name = JSON::IsNull(modelJson, "name") ? newGuid() : modelJson["name"].Value();
    return factories_->GetModelFactory(modelType).CreateModel(modelType, id, name);
}

std::shared_ptr<BaseModel> GEModelJsonModelProviderStrategy::ParseJson(const JSONNode& modelJson,
                                                                       const Type& modelType,
                                                                       const Value& arg) const {
    auto model = ReflectionJsonModelProviderStrategy::ParseJson(modelJson, modelType, arg);
    // The cast is unchecked, so the types parsed here must derive from GEModel. A null model can't
    // get this far: the base method throws first.
    static_cast<GEModel&>(*model).SetStatus(GEModel::GEMStatus::Actual);
    return model;
}

}
