#include "data/sync/ModificationInfo.h"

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

std::string toText(std::optional<int> number) { return number ? Text::toText(*number) : ""; }

}

JSONClass ModificationInfo::toJson(const UDModification& modification, UDChange change, int id,
                                   const std::string& deviceID) {
    const std::string& modelType = modification.modelType->tag(serverModelType);
    if (modelType.empty()) return nullptr;
    JSONClass json;
    json["device_id"] = deviceID;
    json["id"] = id;
    json["model_name"] = modification.model_name_id;
    json["model_type"] = modelType;
    json["field_name"] = modification.field_name;
    json["field_value"] = modification.isString ? modification.string_value : toText(change.value);
    json["field_delta"] = change.value ? "" : toText(change.delta);
    json["apply_time"] = modification.applyTime;
    json["is_string"] = modification.isString;
    return json;
}

UDModification::Pointer ModificationInfo::toUDModification(const JSONNode& json) {
    auto modification = std::make_shared<UDModification>();
    modification->modelType = typeOf(json["model_type"].value());
    modification->model_name_id = json["model_name"].value();
    modification->field_name = json["field_name"].value();
    modification->isString = json["is_string"].asBool();
    modification->applyTime = json["apply_time"].asInt();
    modification->doNotSync = true;

    std::string value = json["field_value"].value(), delta = json["field_delta"].value();
    auto number = Text::parse<int>(value.empty() ? delta : value);
    if (modification->isString)
        modification->string_value = value;
    else if (!number)
        return nullptr;
    else if (value.empty())
        modification->change.delta = number;
    else
        modification->change.value = number;
    return modification;
}

}
