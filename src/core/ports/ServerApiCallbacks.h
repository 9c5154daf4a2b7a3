// How a call to the game server ends: one of the two is called, on the main thread. Either may be empty.
#pragma once

#include "core/json/JSONNode.h"
#include "engine/base/Action.h"

namespace game {

struct ServerApiError {
    std::string Type; // what kind of failure, such as "timeout"
    std::string Description;

    std::string ToString() const { return "Server API Error\ntype:" + Type + "\ndescription:" + Description; }
};

struct ServerApiCallbacks {
    Action<JSONNode> success; // the whole answer
    Action<ServerApiError> fail;
};

}
