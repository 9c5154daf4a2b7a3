// How a call to the game server ends: one of the two is called, on the main thread. Either may be empty.
#pragma once

#include "core/json/JSONNode.h"
#include "engine/base/Action.h"

namespace game {

struct ServerApiError {
    std::string type; // what kind of failure, such as "timeout"
    std::string description;

    bool operator==(const ServerApiError&) const = default;
    std::string toString() const { return "Server API Error\ntype:" + type + "\ndescription:" + description; }
};

struct ServerApiCallbacks {
    Action<JSONNode> success; // the whole answer
    Action<ServerApiError> fail;
};

}
