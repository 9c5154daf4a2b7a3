#include "data/json/BaseJsonModelProviderStrategy.h"

namespace game {

ModelList BaseJsonModelProviderStrategy::loadModels(const Type& modelType, const JSONNode& inputData,
                                                    const Value& arg) const {
    ModelList models;
    for (auto& modelJson : inputData.isArray() ? inputData.childs() : std::vector{inputData})
        models.push_back(parseJson(modelJson, modelType, arg));
    return models;
}

void BaseJsonModelProviderStrategy::prepareModels(const ModelList& models,
                                                  const JSONNode& dataPointer) const {
    for (auto& model : models) dataPointer.include(convertModelInJson(*model));
}

}
