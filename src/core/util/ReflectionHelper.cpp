/*
 * Reads and writes the stored properties of models by their description, as JSON or as text.
 * GetModelPropertyInfo finds a class's properties once and remembers them. Values pass through a
 * Box, a temporary copy of the property's type, which FieldJson converts; the text variants build
 * on the JSON ones.
 */
#include "core/util/ReflectionHelper.h"

#include "core/json/FieldJson.h"
#include "core/log/DebugConsole.h"

namespace game {

using engine::Field;

namespace {

ReflectionHelper::Properties findProperties(const Type& modelType) {
    ReflectionHelper::Properties properties;
    for (const Field* field : modelType.fields()) {
        const std::string& fieldName = field->tag(ModelField);
        if (fieldName.empty()) continue;
        // The first property keeps the name; a later one is only logged.
        if (!properties.emplace(fieldName, field).second)
            DebugConsole::Log(modelType.name() + " stores two properties as " + fieldName, LogType::Warning);
    }
    if (properties.empty())
        DebugConsole::Log(modelType.name() + " has no stored properties", LogType::Warning);
    return properties;
}

// A copy of a property's value, beside its owner.
struct Box {
    Box(const BaseModel& owner, const Field& field) : type(field.type()), place(type.make()) {
        field.read(static_cast<const Described*>(&owner), place);
    }
    // A second Box with the same place would free it twice.
    Box(const Box&) = delete;
    ~Box() { type.free(place); }
    // Must be declared before place, whose initializer uses it.
    const engine::FieldType& type;
    void* place;
};

}

const ReflectionHelper::Properties& ReflectionHelper::GetModelPropertyInfo(const Type& modelType) {
    static std::mutex mutex;
    static std::unordered_map<const Type*, Properties> known;
    // Guards the search and the map. The reference returned stays valid without the lock, because
    // an unordered_map doesn't move its entries when it grows, and none is removed here.
    std::lock_guard lock(mutex);
    auto [entry, isNew] = known.try_emplace(&modelType);
    if (isNew) entry->second = findProperties(modelType);
    return entry->second;
}

JSONNode ReflectionHelper::GetPropertyValue(const BaseModel& dataObject, const Field& property) {
    Box value(dataObject, property);
    return FieldJson::Write(value.type, value.place);
}

void ReflectionHelper::SetPropertyValue(BaseModel& dataObject, const Field& property, const JSONNode& json) {
    // Starts from the present value. The model is written only after Read has returned, so it
    // keeps its old value if Read throws.
    Box value(dataObject, property);
    FieldJson::Read(value.type, value.place, json);
    property.write(static_cast<Described*>(&dataObject), value.place);
}

std::string ReflectionHelper::GetPropertyValueAsString(const BaseModel& dataObject, const Field& property) {
    JSONNode json = GetPropertyValue(dataObject, property);
    // Plain data comes without JSON quotes; anything else as JSON text.
    return json.IsData() ? json.Value() : json.ToString();
}

void ReflectionHelper::SetPropertyValueFromString(BaseModel& dataObject, const Field& property,
                                                  const std::optional<std::string>& data) {
    const engine::FieldType& type = property.type();
    bool isDate = &type == &engine::fieldType<DateTime>();
    // Missing data leaves other kinds as they are; texts and dates go on with an empty text.
    if (!data && type.kind != engine::FieldKind::Text && !isDate) return;
    // Relies on the order of FieldKind: kinds before Vec2, and dates, take the text as it stands,
    // the others parse it as JSON.
    bool isScalar = type.kind < engine::FieldKind::Vec2 || isDate;
    SetPropertyValue(dataObject, property, isScalar ? JSONNode(data.value_or("")) : JSONNode::Parse(*data));
}

}
