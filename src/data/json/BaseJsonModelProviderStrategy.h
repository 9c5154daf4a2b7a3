// How the models of a type look in JSON. A node holds one model, or an array of them. Also runs beside the main
// thread; `arg` is what the caller of a load passed for the type.
#pragma once

#include "core/json/BaseModel.h"
#include "data/providers/AbstractModelProviderStrategy.h"
#include "engine/base/Value.h"

namespace game {

using ModelList = std::vector<std::shared_ptr<BaseModel>>;

class BaseJsonModelProviderStrategy : public AbstractModelProviderStrategy {
public:
    // Throws when a model can't be read.
    virtual ModelList loadModels(const Type& modelType, const JSONNode& inputData,
                                 const Value& arg = {}) const;
    // Appends the models to an array, or puts their members into an object. Throws when one can't be written.
    virtual void prepareModels(const ModelList& models, const JSONNode& dataPointer) const;

    virtual std::shared_ptr<BaseModel> parseJson(const JSONNode& modelJson, const Type& modelType,
                                                 const Value& arg = {}) const = 0;
    virtual JSONNode convertModelInJson(const BaseModel& model) const = 0;
};

}
