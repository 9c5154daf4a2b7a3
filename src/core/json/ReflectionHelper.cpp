/*
 * Finds the stored properties of a model class and moves their values between objects and JSON or
 * cell texts. getModelPropertyInfo builds the map of a class at the first call and keeps it.
 * Values pass through a Box, a copy in memory of its own, on which FieldJson works; the two string
 * methods build on the two JSON methods.
 */
#include "core/json/ReflectionHelper.h"

#include "core/json/FieldJson.h"
#include "core/log/DebugConsole.h"

namespace game {

using engine::Field;

namespace {

ReflectionHelper::Properties findProperties(const Type& modelType) {
    ReflectionHelper::Properties properties;
    for (const Field* field : modelType.fields()) {
        const std::string& fieldName = field->tag(modelField);
        if (fieldName.empty()) continue;
        if (!properties.emplace(fieldName, field).second)
            DebugConsole::log(modelType.name() + " stores two properties as " + fieldName, LogType::Warning);
    }
    if (properties.empty())
        DebugConsole::log(modelType.name() + " has no stored properties", LogType::Warning);
    return properties;
}

// A copy of a property's value, beside its owner.
struct Box {
    Box(const BaseModel& owner, const Field& field) : type(field.type()), place(type.make()) {
        field.read(static_cast<const Described*>(&owner), place);
    }
    // A second owner would free place twice.
    Box(const Box&) = delete;
    ~Box() { type.free(place); }
    // Has to stay above place, whose initialiser calls type.make().
    const engine::FieldType& type;
    void* place;
};

}

const ReflectionHelper::Properties& ReflectionHelper::getModelPropertyInfo(const Type& modelType) {
    static std::mutex mutex;
    // References to the values of an unordered_map survive later insertions, so callers may use
    // the result after the lock is gone.
    static std::unordered_map<const Type*, Properties> known;
    std::lock_guard lock(mutex);
    auto [entry, isNew] = known.try_emplace(&modelType);
    if (isNew) entry->second = findProperties(modelType);
    return entry->second;
}

JSONNode ReflectionHelper::getPropertyValue(const BaseModel& dataObject, const Field& property) {
    Box value(dataObject, property);
    return FieldJson::write(value.type, value.place);
}

void ReflectionHelper::setPropertyValue(BaseModel& dataObject, const Field& property, const JSONNode& json) {
    Box value(dataObject, property);
    // When this throws, the object stays as it was, since its property is written afterwards.
    FieldJson::read(value.type, value.place, json);
    property.write(static_cast<Described*>(&dataObject), value.place);
}

std::string ReflectionHelper::getPropertyValueAsString(const BaseModel& dataObject, const Field& property) {
    JSONNode json = getPropertyValue(dataObject, property);
    // toString() would escape a single value, which a table cell doesn't need.
    return json.isData() ? json.value() : json.toString();
}

void ReflectionHelper::setPropertyValueFromString(BaseModel& dataObject, const Field& property,
                                                  const std::optional<std::string>& data) {
    const engine::FieldType& type = property.type();
    bool isDate = &type == &engine::fieldType<DateTime>();
    if (!data && type.kind != engine::FieldKind::Text && !isDate) return;
    // This relies on the order of FieldKind: what comes before Vec2 takes its text as it is. Text
    // has to be among them, because *data is read for the other kinds.
    bool isScalar = type.kind < engine::FieldKind::Vec2 || isDate;
    setPropertyValue(dataObject, property, isScalar ? JSONNode(data.value_or("")) : JSONNode::parse(*data));
}

}
