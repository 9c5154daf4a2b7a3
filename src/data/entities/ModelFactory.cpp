#include "data/entities/ModelFactory.h"

namespace game {

std::shared_ptr<GEModel> ModelFactory::createModel(const Type& type, int id, const std::string& name,
                                                   const std::optional<std::string>& description) const {
    auto model = description ? type.create<GEModel>(id, name, *description) : type.create<GEModel>(id, name);
    if (!model) throw Error(type.name() + " has no constructor for these arguments");
    return model;
}

const ModelFactory& ModelFactoryProvider::getModelFactory(const Type& modelType) const {
    auto found = factories_.find(&modelType);
    return found == factories_.end() ? defaultFactory_ : *found->second;
}

void ModelFactoryProvider::addFactory(const Type& modelType, std::shared_ptr<ModelFactory> factory) {
    if (!factories_.emplace(&modelType, std::move(factory)).second)
        throw Error(modelType.name() + " has a factory already");
}

void ModelFactoryProvider::addOrOverrideFactory(const Type& modelType,
                                                std::shared_ptr<ModelFactory> factory) {
    factories_[&modelType] = std::move(factory);
}

}
