#include "data/json/ReflectionJsonModelProviderStrategy.h"

#include "core/json/JSON.h"
#include "core/json/ReflectionHelper.h"
#include "core/log/DebugConsole.h"

namespace game {

std::shared_ptr<BaseModel> ReflectionJsonModelProviderStrategy::createModel(const JSONNode&,
                                                                            const Type& modelType) const {
    return modelType.create<BaseModel>();
}

std::shared_ptr<BaseModel> ReflectionJsonModelProviderStrategy::parseJson(const JSONNode& modelJson,
                                                                          const Type& modelType,
                                                                          const Value&) const {
    auto model = createModel(modelJson, modelType);
    if (!model) throw Error("no " + modelType.name() + " can be made from JSON");
    for (auto& [fieldName, property] : ReflectionHelper::getModelPropertyInfo(modelType)) {
        if (JSON::isNull(modelJson, fieldName)) continue;
        try {
            ReflectionHelper::setPropertyValue(*model, *property, modelJson[fieldName]);
        } catch (const BadValue& e) {
            DebugConsole::log(e);
            DebugConsole::log(
                Text::format("json exception: modelType:{0} field:{1}", modelType.name(), fieldName),
                LogType::Warning);
        }
    }
    return model;
}

JSONNode ReflectionJsonModelProviderStrategy::convertModelInJson(const BaseModel& model) const {
    JSONClass json;
    for (auto& [fieldName, property] : ReflectionHelper::getModelPropertyInfo(Type::of(model))) {
        if (fieldName == "id" && !model.hasIdField()) continue;
        if (fieldName == "name" && !model.hasNameField()) continue;
        json.add(fieldName, ReflectionHelper::getPropertyValue(model, *property));
    }
    return json;
}

}
