// An array with an object for each entity: {"modelName": "gold", "count": {"value": 5, "lastModification": 0}}
#pragma once

#include "core/json/JSONNode.h"
#include "data/spare/GEUserDataModelProviderStrategy.h"

namespace game {

class GEUserDataJsonModelProviderStrategy : public GEUserDataModelProviderStrategy {
public:
    // What was found. Fields that a record lacks keep their values.
    UserDataList loadModels(const Type& userDataType, const JSONNode& records, const GEModels& models) const;
    JSONArray prepareModels(const UserDataList& list) const;
};

}
