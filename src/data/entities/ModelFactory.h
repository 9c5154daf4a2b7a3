// Makes the entities of a type. The default one calls their constructor; some types register a factory of their own,
// to choose what goes into a new entity by its name:
//
//   D::i<ModelFactoryProvider>()->addFactory(Type::of<ProductModel>(), std::make_shared<ProductModelFactory>());
//
// Entities are also made beside the main thread, but those of one type never at the same time.
#pragma once

#include "data/entities/GEModel.h"

namespace game {

class ModelFactory {
public:
    virtual ~ModelFactory() = default;

    // Throws when the type has no such constructor. Only some types are made from a description.
    virtual std::shared_ptr<GEModel> createModel(const Type& type, int id, const std::string& name,
                                                 const std::optional<std::string>& description = {}) const;
};

class ModelFactoryProvider {
public:
    const ModelFactory& getModelFactory(const Type& modelType) const;

    void addFactory(const Type& modelType, std::shared_ptr<ModelFactory> factory); // throws for a second one
    void addOrOverrideFactory(const Type& modelType, std::shared_ptr<ModelFactory> factory);

private:
    std::unordered_map<const Type*, std::shared_ptr<ModelFactory>> factories_;
    ModelFactory defaultFactory_;
};

}
