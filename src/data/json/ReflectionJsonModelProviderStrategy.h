// Reads and writes the stored properties of a described model class (see modelField). What is missing keeps the
// default of the class.
#pragma once

#include "data/json/BaseJsonModelProviderStrategy.h"

namespace game {

class ReflectionJsonModelProviderStrategy : public BaseJsonModelProviderStrategy {
public:
    std::shared_ptr<BaseModel> parseJson(const JSONNode& modelJson, const Type& modelType,
                                         const Value& arg = {}) const override;
    JSONNode convertModelInJson(const BaseModel& model) const override;

protected:
    virtual std::shared_ptr<BaseModel> createModel(const JSONNode& modelJson, const Type& modelType) const;
};

}
