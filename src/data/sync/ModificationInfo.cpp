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
    const Type* type = typeOf(json["model_type"].Value());
    std::string model = json["model_name"].Value(), field = json["field_name"].Value(),
                value = json["field_value"].Value(), delta = json["field_delta"].Value();
    if (!type) return nullptr;
    UDModification::Pointer modification;
    if (json["is_string"].AsBool()) {
        modification = UDModification::createStringUDModification(*type, model, field, value);
    } else {
        auto number = Text::parse<int>(value.empty() ? delta : value);
        if (!number) return nullptr;
        UDChange change = value.empty() ? UDChange{.delta = number} : UDChange{.value = number};
        modification = UDModification::createUDModification(*type, model, field, change);
    }
    modification->applyTime = json["apply_time"].AsInt();
    modification->doNotSync = true;
    return modification;
}

}
