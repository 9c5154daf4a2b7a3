// Makes the entities of a type. The default one calls their constructor; some types have a factory of their own, to
// choose what goes into a new entity by its name. It names the type:
//
//   DESCRIBE(ProductModelFactory) { d.base<ModelFactory>().creates<ModelFactory>().tag("makes", "ProductModel"); }
//
// Entities are also made beside the main thread, but those of one type never at the same time.
#pragma once

#include "data/entities/GEModel.h"

namespace game {

class ModelFactory : public Described {
public:
    // Throws when the type has no such constructor. Only some types are made from a description.
    virtual std::shared_ptr<GEModel> createModel(const Type& type, int id, const std::string& name,
                                                 const std::optional<std::string>& description = {}) const;
};

class ModelFactoryProvider {
public:
    ModelFactoryProvider();
    const ModelFactory& getModelFactory(const Type& modelType) const;

private:
    std::map<std::string, std::shared_ptr<ModelFactory>> factories_; // by the type that they make
    ModelFactory defaultFactory_;
};

}
