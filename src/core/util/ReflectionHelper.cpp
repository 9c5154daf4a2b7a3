#include "core/util/ReflectionHelper.h"

#include "core/json/FieldJson.h"
#include "core/log/DebugConsole.h"

namespace game {

using engine::Field;

ReflectionHelper::Properties ReflectionHelper::GetModelPropertyInfo(const Type& modelType) {
    Properties properties;
    for (const Field* field : modelType.fields()) {
        const std::string& fieldName = field->tag(ModelField);
        if (fieldName.empty()) continue;
        if (!properties.emplace(fieldName, field).second)
            DebugConsole::Log(modelType.name() + " stores two properties as " + fieldName, LogType::Warning);
    }
    if (properties.empty())
        DebugConsole::Log(modelType.name() + " has no stored properties", LogType::Warning);
    return properties;
}

namespace {

// A value of the field's type beside its owner.
struct Box {
    explicit Box(const Field& field) : type(field.type()), place(type.make()) {}
    Box(const Box&) = delete;
    ~Box() { type.free(place); }
    const engine::FieldType& type;
    void* place;
};

}

std::string ReflectionHelper::GetPropertyValueAsString(const BaseModel& dataObject, const Field& property) {
    Box value(property);
    property.read(static_cast<const Described*>(&dataObject), value.place);
    JSONNode json = FieldJson::Write(value.type, value.place);
    return json.IsData() ? json.Value() : json.ToString();
}

void ReflectionHelper::SetPropertyValueFromString(BaseModel& dataObject, const Field& property,
                                                  const std::optional<std::string>& data) {
    Box value(property);
    property.read(static_cast<const Described*>(&dataObject), value.place);
    bool isText = value.type.kind == engine::FieldKind::Text;
    bool isDate = &value.type == &engine::fieldType<DateTime>();
    if (!data && !isText && !isDate) return;
    bool isScalar = value.type.kind < engine::FieldKind::Vec2 || isDate;
    FieldJson::Read(value.type, value.place, isScalar ? JSONNode(data.value_or("")) : JSONNode::Parse(*data));
    property.write(static_cast<Described*>(&dataObject), value.place);
}

}
