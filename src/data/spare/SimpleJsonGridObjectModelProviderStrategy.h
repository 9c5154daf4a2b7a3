// For models that read and write their JSON themselves.
#pragma once

#include "data/json/BaseJsonModelProviderStrategy.h"

namespace game {

// Leaves both directions to the model: toJson writes it, and fromJson fills the one that parseJson
// has just made. `arg` has no influence on the result.
class SimpleJsonGridObjectModelProviderStrategy : public BaseJsonModelProviderStrategy {
public:
    std::shared_ptr<BaseModel> parseJson(const JSONNode& modelJson, const Type& modelType,
                                         const Value& arg = {}) const override;
    JSONNode convertModelInJson(const BaseModel& model) const override { return model.toJson(); }
};

}
