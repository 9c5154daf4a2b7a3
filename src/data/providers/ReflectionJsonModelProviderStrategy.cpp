/*
 * Copies values between JSON and the properties that ReflectionHelper lists for a model type, in
 * both directions. Reading first lets the virtual CreateModel make the object, so a subclass can
 * choose how it is built, and then sets one property after another on it.
 */
#include "data/providers/ReflectionJsonModelProviderStrategy.h"

#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "core/util/ReflectionHelper.h"

namespace game {

std::shared_ptr<BaseModel> ReflectionJsonModelProviderStrategy::CreateModel(const JSONNode&,
                                                                            const Type& modelType) const {
    return modelType.create<BaseModel>();
}

std::shared_ptr<BaseModel> ReflectionJsonModelProviderStrategy::ParseJson(const JSONNode& modelJson,
                                                                          const Type& modelType,
                                                                          const Value&) const {
    auto model = CreateModel(modelJson, modelType);
    if (!model) throw Error("no " + modelType.name() + " can be made from JSON");
    for (auto& [fieldName, property] : ReflectionHelper::GetModelPropertyInfo(modelType)) {
        if (JSON::IsNull(modelJson, fieldName)) continue;
        // A BadValue costs only its own field: it is logged, the property isn't retried, and the
        // loop goes on with the next one. Exceptions of other types leave the method.
        try {
            ReflectionHelper::SetPropertyValue(*model, *property, modelJson[fieldName]);
        } catch (const BadValue& e) {
            DebugConsole::Log(e);
            DebugConsole::Log(
                Text::format("json exception: modelType:{0} field:{1}", modelType.name(), fieldName),
                LogType::Warning);
        }
    }
    return model;
}

JSONNode ReflectionJsonModelProviderStrategy::ConvertModelInJson(const BaseModel& model) const {
    JSONClass json;
    for (auto& [fieldName, property] : ReflectionHelper::GetModelPropertyInfo(Type::of(model))) {
        // A model can tell that its id or name isn't a field of its own; these are then left out
        // of the JSON.
        if (fieldName == "id" && !model.HasIdField()) continue;
        if (fieldName == "name" && !model.HasNameField()) continue;
        json.Add(fieldName, ReflectionHelper::GetPropertyValue(model, *property));
    }
    return json;
}

}
