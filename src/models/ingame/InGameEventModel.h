#pragma once

#include "core/json/JSONNode.h"

namespace game {

// A block that appears after a given move.
struct InGameEventModel {
    int MoveNumber = 0;
    int Row = 0, Column = 0; // in the current sector
    std::string Type;        // view of the block

    InGameEventModel() = default;
    explicit InGameEventModel(const JSONNode& json)
        : MoveNumber(json["move"].AsInt()), Row(json["r"].AsInt()), Column(json["c"].AsInt()),
          Type(json["type"].Value()) {}
    JSONClass ToJson() const {
        JSONClass json;
        json["move"] = MoveNumber;
        json["r"] = Row;
        json["c"] = Column;
        json["type"] = Type;
        return json;
    }
    friend bool operator==(const InGameEventModel&, const InGameEventModel&) = default;
};

}
