#include "data/sync/ModificationInfo.h"

#include "data/entities/GEUDFieldNumeric.h"

namespace game {

namespace {

const Type* typeOf(const std::string& name) {
    static const auto types = [] {
        std::map<std::string, const Type*> types;
        for (const Type* type : Type::of<GEModel>().subtypes())
            types.emplace(type->tag(serverModelType), type);
        types.erase("");
        return types;
    }();
    auto found = types.find(name);
    return found == types.end() ? nullptr : found->second;
}

std::string toText(std::optional<int64_t> number) { return number ? Text::toText(*number) : ""; }

}

bool ModificationInfo::isComplete(const JSONNode& json) {
    static constexpr const char* fields[] = {"device_id",   "id",         "model_name",
                                             "model_type",  "field_name", "field_value",
                                             "field_delta", "apply_time", "is_string"};
    return json.isObject() && std::ranges::all_of(fields, [&](auto* field) { return json[field].isData(); });
}

bool ModificationInfo::isAttributed(const JSONNode& json) {
    return json.isObject() && !json["device_id"].value().empty() && json["id"].asInt() > 0;
}

ModificationInfo::ModificationInfo(const UDModification& modification, UDChange change, int id)
    : id(id), model_name(modification.model_name_id),
      model_type(modification.modelType->tag(serverModelType)), field_name(modification.field_name),
      field_value(modification.isString ? modification.string_value : toText(change.value)),
      field_delta(change.value ? "" : toText(change.delta)), apply_time(modification.applyTime),
      is_string(modification.isString) {}

ModificationInfo::ModificationInfo(const JSONNode& json)
    : device_id(json["device_id"].value()), id(json["id"].asInt()), model_name(json["model_name"].value()),
      model_type(json["model_type"].value()), field_name(json["field_name"].value()),
      field_value(json["field_value"].value()), field_delta(json["field_delta"].value()),
      apply_time(std::clamp<int64_t>(json["apply_time"].asLong(), 0, GEUDFieldNumeric::maxTime)),
      is_string(json["is_string"].asBool()) {}

bool ModificationInfo::winsLevel() const {
    return model_type == "Levels" && field_name == "state" &&
           Text::parse<int>(field_value).value_or(0) >= levelWonState;
}

JSONClass ModificationInfo::toJson(const std::string& deviceID) const {
    JSONClass json;
    json["device_id"] = deviceID;
    json["id"] = id;
    json["model_name"] = model_name;
    json["model_type"] = model_type;
    json["field_name"] = field_name;
    json["field_value"] = field_value;
    json["field_delta"] = field_delta;
    json["apply_time"] = apply_time;
    json["is_string"] = is_string;
    return json;
}

UDModification::Pointer ModificationInfo::toUDModification() const {
    auto modification = std::make_shared<UDModification>();
    modification->modelType = typeOf(model_type);
    modification->model_name_id = model_name;
    modification->field_name = field_name;
    modification->isString = is_string;
    modification->applyTime = apply_time;
    modification->doNotSync = true;

    auto number = Text::parse<int64_t>(field_value.empty() ? field_delta : field_value);
    if (number && std::abs(*number) > GEUDFieldNumeric::maxTime) number.reset();
    if (is_string)
        modification->string_value = field_value;
    else if (!number)
        return nullptr;
    else if (field_value.empty())
        modification->change.delta = number;
    else
        modification->change.value = number;
    return modification;
}

}
