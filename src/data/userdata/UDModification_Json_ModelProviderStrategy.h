// Modifications as entities of a document. "model_id" is the id or the name of their target; of "field_value" and
// "field_delta" one is there.
#pragma once

#include "data/json/GEModelJsonModelProviderStrategy.h"

namespace game {

class UDModification_Json_ModelProviderStrategy : public GEModelJsonModelProviderStrategy {
public:
    std::shared_ptr<BaseModel> parseJson(const JSONNode& modelJson, const Type& modelType,
                                         const Value& arg = {}) const override;
    JSONNode convertModelInJson(const BaseModel& model) const override;
};

}
