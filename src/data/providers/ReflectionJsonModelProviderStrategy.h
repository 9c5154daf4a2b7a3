// Reads and writes the stored properties of a described model class (see ModelField). What is missing keeps the
// default of the class.
#pragma once

#include "data/providers/BaseJsonModelProviderStrategy.h"

namespace game {

class ReflectionJsonModelProviderStrategy : public BaseJsonModelProviderStrategy {
public:
    std::shared_ptr<BaseModel> ParseJson(const JSONNode& modelJson, const Type& modelType,
                                         const Value& arg = {}) const override;
    JSONNode ConvertModelInJson(const BaseModel& model) const override;

protected:
    virtual std::shared_ptr<BaseModel> CreateModel(const JSONNode& modelJson, const Type& modelType) const;
};

}
