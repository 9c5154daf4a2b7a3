/*
 * Makes an empty model through its Type and lets it fill itself from the JSON.
 */
#include "data/spare/SimpleJsonGridObjectModelProviderStrategy.h"

namespace game {

std::shared_ptr<BaseModel> SimpleJsonGridObjectModelProviderStrategy::parseJson(const JSONNode& modelJson,
                                                                                const Type& modelType,
                                                                                const Value&) const {
    auto model = modelType.create<BaseModel>();
    // Stops with the type's name before fromJson would be called on a null pointer.
    if (!model) throw Error("no " + modelType.name() + " can be made from JSON");
    model->fromJson(modelJson);
    return model;
}

}
