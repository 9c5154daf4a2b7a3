// Makes products. Some decide by themselves what they grant; those have a behaviour of their own, by their names.
#pragma once

#include "data/entities/ModelFactory.h"
#include "data/products/ProductModificationsBehaviour.h"
#include "engine/base/OrderedMap.h"

namespace game {

class ProductModelFactory : public ModelFactory {
public:
    using MakeBehaviour = std::function<std::shared_ptr<ProductModificationsBehaviour>()>;

    explicit ProductModelFactory(OrderedMap<std::string, MakeBehaviour> customBehaviours = {})
        : customBehaviours_(std::move(customBehaviours)) {}

    std::shared_ptr<GEModel> createModel(const Type& type, int id, const std::string& name,
                                         const std::optional<std::string>& description = {}) const override;

private:
    const OrderedMap<std::string, MakeBehaviour> customBehaviours_;
};

}
