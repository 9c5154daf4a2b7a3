// A change of the player's data as it is stored, sent and received:
//
//   {"device_id": "…", "id": 12, "model_name": "life", "model_type": "Resources", "field_name": "count",
//    "field_value": "", "field_delta": "-1", "apply_time": 1700000000, "is_string": false}
//
// The id counts the changes made on that device. A text, or the new value of a number, is the field's value.
#pragma once

#include "core/json/JSONNode.h"
#include "data/entities/UDModification.h"

namespace game {

class ModificationInfo {
public:
    // Nothing when the server doesn't know the type of the entity: that has no serverModelType.
    static JSONClass toJson(const UDModification& modification, UDChange change, int id,
                            const std::string& deviceID);

    // Null when a number can't be read. An entity of a type that isn't known here has none. It isn't sent again.
    static UDModification::Pointer toUDModification(const JSONNode& json);
};

}
