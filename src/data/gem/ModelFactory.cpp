#include "data/gem/ModelFactory.h"

namespace game {

std::shared_ptr<GEModel> ModelFactory::CreateModel(const Type& type, int id, const std::string& name,
                                                   const std::optional<std::string>& description) const {
    auto model = description ? type.create<GEModel>(id, name, *description) : type.create<GEModel>(id, name);
    if (!model) throw Error(type.name() + " has no constructor for these arguments");
    return model;
}

const ModelFactory& ModelFactoryProvider::GetModelFactory(const Type& modelType) const {
    auto found = factories_.find(&modelType);
    return found == factories_.end() ? defaultFactory_ : *found->second;
}

void ModelFactoryProvider::AddFactory(const Type& modelType, std::shared_ptr<ModelFactory> factory) {
    if (!factories_.emplace(&modelType, std::move(factory)).second)
        throw Error(modelType.name() + " has a factory already");
}

void ModelFactoryProvider::AddOrOverrideFactory(const Type& modelType,
                                                std::shared_ptr<ModelFactory> factory) {
    factories_[&modelType] = std::move(factory);
}

}
