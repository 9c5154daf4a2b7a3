#include "net/AsyncServerRequest.h"

#include "core/json/JSON.h"

namespace game {

ServerApiError AsyncServerRequest::readable(const ServerApiError& error) {
    try {
        JSONNode json = JSONNode::parse(error.description);
        if (!JSON::isNull(json, "error")) return {error.type, json["error"].value()};
    } catch (const JSONError&) {
    }
    return error;
}

}
