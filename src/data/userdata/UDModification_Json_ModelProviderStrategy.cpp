/*
 * Turns modifications into JSON and back, adding their target and their change to what the base
 * strategy handles. Both ways the id goes before the name and an absolute value before a delta. A
 * modification that lacks its target or its change ends in an exception, so none passes half
 * filled.
 */
#include "data/userdata/UDModification_Json_ModelProviderStrategy.h"

#include "core/json/JSON.h"
#include "core/json/JSONNumbers.h"
#include "data/entities/UDModification.h"

namespace game {

std::shared_ptr<BaseModel> UDModification_Json_ModelProviderStrategy::parseJson(const JSONNode& modelJson,
                                                                                const Type& modelType,
                                                                                const Value& arg) const {
    auto model = GEModelJsonModelProviderStrategy::parseJson(modelJson, modelType, arg);
    auto& modification = static_cast<UDModification&>(*model);
    if (JSON::isNull(modelJson, "model_id")) throw Error("model json doesn't has model_id field");
    // A number becomes the id, and text that doesn't parse as one is kept as the name: 12 sets
    // model_id, "gold" sets model_name_id.
    modification.model_id = JSONNumbers::parse<int>(modelJson["model_id"]);
    if (!modification.model_id) modification.model_name_id = modelJson["model_id"].value();

    // If both fields are there, field_value wins and field_delta isn't looked at.
    if (!JSON::isNull(modelJson, "field_value"))
        modification.change.value = modelJson["field_value"].asLong();
    else if (!JSON::isNull(modelJson, "field_delta"))
        modification.change.delta = modelJson["field_delta"].asLong();
    else
        throw Error("model json doesn't has field_value and field_delta fields");
    return model;
}

JSONNode UDModification_Json_ModelProviderStrategy::convertModelInJson(const BaseModel& model) const {
    JSONNode json = GEModelJsonModelProviderStrategy::convertModelInJson(model);
    auto& modification = static_cast<const UDModification&>(model);
    // The test is whether there is an id, not what it is, so an id of 0 is written too.
    if (modification.model_id)
        json["model_id"] = *modification.model_id;
    else if (!modification.model_name_id.empty())
        json["model_id"] = modification.model_name_id;
    else
        throw Error("udModification.model_id == null && udModification.model_name_id == null");

    if (modification.change.value)
        json["field_value"] = *modification.change.value;
    else if (modification.change.delta)
        json["field_delta"] = *modification.change.delta;
    else
        throw Error("udModification.field_value == null && udModification.field_delta == null");
    return json;
}

}
