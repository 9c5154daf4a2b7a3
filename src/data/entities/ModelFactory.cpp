/*
 * Creates entities through their type's constructor, or through the factory that names the type in
 * its "makes" tag. The provider collects these factories once, in its constructor.
 */
#include "data/entities/ModelFactory.h"

#include "core/registry/Subclasses.h"

namespace game {

std::shared_ptr<GEModel> ModelFactory::createModel(const Type& type, int id, const std::string& name,
                                                   const std::optional<std::string>& description) const {
    // An empty description still counts as one and asks for the constructor with three arguments.
    auto model = description ? type.create<GEModel>(id, name, *description) : type.create<GEModel>(id, name);
    if (!model) throw Error(type.name() + " has no constructor for these arguments");
    return model;
}

ModelFactoryProvider::ModelFactoryProvider() {
    for (auto& [made, type] : Subclasses<ModelFactory>::by("makes"))
        factories_[made] = type->create<ModelFactory>();
}

const ModelFactory& ModelFactoryProvider::getModelFactory(const Type& modelType) const {
    auto found = factories_.find(modelType.name());
    // Found by the exact type name: a subtype doesn't inherit the factory of its base.
    return found == factories_.end() ? defaultFactory_ : *found->second;
}

}
