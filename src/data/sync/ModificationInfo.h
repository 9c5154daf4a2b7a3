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

struct ModificationInfo {
    // Whether all that is described above is there.
    static bool isComplete(const JSONNode& json);
    static bool isAttributed(const JSONNode& json); // at least whose change it is, and which

    ModificationInfo(const UDModification& modification, UDChange change, int id);
    explicit ModificationInfo(const JSONNode& json);

    std::string device_id; // empty: this one
    int id;
    std::string model_name;
    std::string model_type; // as the server calls it; empty when it doesn't know this type of entity
    std::string field_name, field_value, field_delta;
    int64_t apply_time;
    bool is_string;

    static constexpr int levelWonState = 3;

    bool operator==(const ModificationInfo&) const = default;

    bool winsLevel() const; // by which the server counts how far a player is

    JSONClass toJson(const std::string& deviceID) const;

    // Null when a number can't be read. An entity of a type that isn't known here has none. It isn't sent again.
    UDModification::Pointer toUDModification() const;
};

}
