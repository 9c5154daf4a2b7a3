/*
 * Turns described objects into JSON and back by walking their fields, so a derived class only has
 * to tag its fields with stored names. toJson wraps the data with the full type name, and fromJson
 * uses that name to find the type, create an object and let it read its data. Failures are logged
 * and come back as false or null.
 */
#include "shop/offers/IJsonParsable.h"

#include "core/json/FieldJson.h"
#include "core/log/DebugConsole.h"

namespace game {

DESCRIBE(IJsonParsable) { d.space("Sales"); }

JSONNode IJsonParsable::classDataToJson() const {
    JSONClass json;
    // Fields without a stored name are skipped. The const_cast is needed because place takes a
    // mutable object; the field is only written out here.
    for (auto* field : Type::of(*this).fields())
        if (auto& key = field->tag(modelField); !key.empty())
            json[key] = FieldJson::write(field->type(), field->place(const_cast<IJsonParsable*>(this)));
    return json;
}

bool IJsonParsable::initFromJson(const JSONNode& json) {
    std::vector<std::string> required;
    for (auto* field : Type::of(*this).fields())
        if (!field->tag(modelField).empty() && field->tag(optionalKey).empty())
            required.push_back(field->tag(modelField));
    // Checked before anything is read, so a missing key leaves the object as it was.
    if (!JsonParsableUtility::checkJsonForFields(json, required)) return false;
    try {
        for (auto* field : Type::of(*this).fields())
            if (auto& key = field->tag(modelField); !key.empty() && json.containsKey(key))
                FieldJson::read(field->type(), field->place(this), json[key]);
    } catch (const BadValue& error) {
        // Fields read before the bad value have already changed, so after false the object is a
        // mixture and is to be dropped, as fromJson does.
        JsonParsableUtility::logError(error.what());
        return false;
    }
    return true;
}

std::shared_ptr<IJsonParsable> JsonParsableUtility::fromJson(const JSONNode& json) {
    if (!checkJsonForFields(json, {typeKey, dataKey})) return nullptr;
    std::string name = json[typeKey].value();
    auto* type = Type::find(name);
    if (!type) return logError("Failed to get type " + name), nullptr;
    // The kind is checked before an object is made, so a name in the data can't create a type
    // outside this family.
    if (!type->isA(Type::of<IJsonParsable>()))
        return logError(type->fullName() + " is not assignable to IJsonParsable"), nullptr;
    auto made = type->create<IJsonParsable>();
    if (!made) return logError("Failed to create instance of " + type->fullName()), nullptr;
    return made->initFromJson(json[dataKey]) ? made : nullptr;
}

JSONNode JsonParsableUtility::toJson(const IJsonParsable& object) {
    JSONClass json;
    json[typeKey] = Type::of(object).fullName();
    json[dataKey] = object.classDataToJson();
    return json;
}

bool JsonParsableUtility::checkJsonForFields(const JSONNode& json, const std::vector<std::string>& names) {
    bool isWhole = true;
    for (auto& name : names) {
        // Goes on after the first gap: with two of three names missing, both are logged.
        if (json.containsKey(name)) continue;
        isWhole = false;
        logError("Json field is missing " + name);
    }
    return isWhole;
}

void JsonParsableUtility::logError(std::string_view text) { DebugConsole::log(text, LogType::Error); }

}
