/*
 * Converts between JSON and lists of models, leaving the single model to `ParseJson` and
 * `ConvertModelInJson`.
 */
#include "data/providers/BaseJsonModelProviderStrategy.h"

namespace game {

ModelList BaseJsonModelProviderStrategy::LoadModels(const Type& modelType, const JSONNode& inputData,
                                                    const Value& arg) const {
    ModelList models;
    // A node that is no array counts as a list of one; an empty array gives no models.
    for (auto& modelJson : inputData.IsArray() ? inputData.Childs() : std::vector{inputData})
        models.push_back(ParseJson(modelJson, modelType, arg));
    return models;
}

void BaseJsonModelProviderStrategy::PrepareModels(const ModelList& models,
                                                  const JSONNode& dataPointer) const {
    for (auto& model : models) dataPointer.include(ConvertModelInJson(*model));
}

}
