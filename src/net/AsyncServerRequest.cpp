#include "net/AsyncServerRequest.h"

#include "core/json/JSON.h"

namespace game {

ServerApiError AsyncServerRequest::readable(const ServerApiError& error) {
    try {
        JSONNode json = JSONNode::Parse(error.Description);
        if (!JSON::IsNull(json, "error")) return {error.Type, json["error"].Value()};
    } catch (const JSONError&) {
    }
    return error;
}

}
