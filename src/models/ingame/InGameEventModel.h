// A block that appears after a given move, with all others of that move.
#pragma once

#include "core/json/JSONNode.h"

namespace game {

struct InGameEventModel {
    int moveNumber = 0;
    bool orEarlier = false;  // as soon as none of the kinds that come with it is left
    int row = 0, column = 0; // in the current sector
    std::string type;        // view of the block

    InGameEventModel() = default;
    explicit InGameEventModel(const JSONNode& json)
        : moveNumber(json["move"].asInt()), orEarlier(json["early"].asBool()), row(json["r"].asInt()),
          column(json["c"].asInt()), type(json["type"].value()) {}
    JSONClass toJson() const {
        JSONClass json;
        json["move"] = moveNumber;
        if (orEarlier) json["early"] = true;
        json["r"] = row;
        json["c"] = column;
        json["type"] = type;
        return json;
    }
    friend bool operator==(const InGameEventModel&, const InGameEventModel&) = default;
};

}
