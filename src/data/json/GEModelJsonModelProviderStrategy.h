// The same for game entities, which their factories make. One without a name gets a new unique one.
#pragma once

#include "core/registry/Service.h"
#include "data/entities/ModelFactory.h"
#include "data/json/ReflectionJsonModelProviderStrategy.h"

namespace game {

class GEModelJsonModelProviderStrategy : public ReflectionJsonModelProviderStrategy {
public:
    GEModelJsonModelProviderStrategy(); // to be made on the main thread, once the factories are registered

    std::shared_ptr<BaseModel> parseJson(const JSONNode& modelJson, const Type& modelType,
                                         const Value& arg = {}) const override;

protected:
    std::shared_ptr<BaseModel> createModel(const JSONNode& modelJson, const Type& modelType) const override;

private:
    const Service<ModelFactoryProvider> factories_;
};

}
