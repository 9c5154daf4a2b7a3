#include "data/sync/ModificationInfo.h"

namespace game {

namespace {

const Type* typeOf(const std::string& serverModelType) {
    static const auto types = [] {
        std::map<std::string, const Type*> types;
        for (const Type* type : Type::of<GEModel>().subtypes())
            types.emplace(type->tag(ServerModelType), type);
        types.erase("");
        return types;
    }();
    auto found = types.find(serverModelType);
    return found == types.end() ? nullptr : found->second;
}

std::string toText(std::optional<int> number) { return number ? Text::toText(*number) : ""; }

}

JSONClass ModificationInfo::ToJson(const UDModification& modification, UDChange change, int id,
                                   const std::string& deviceID) {
    const std::string& modelType = modification.modelType->tag(ServerModelType);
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

UDModification::Pointer ModificationInfo::ToUDModification(const JSONNode& json) {
    auto modification = std::make_shared<UDModification>();
    modification->modelType = typeOf(json["model_type"].Value());
    modification->model_name_id = json["model_name"].Value();
    modification->field_name = json["field_name"].Value();
    modification->isString = json["is_string"].AsBool();
    modification->applyTime = json["apply_time"].AsInt();
    modification->doNotSync = true;

    std::string value = json["field_value"].Value(), delta = json["field_delta"].Value();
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
