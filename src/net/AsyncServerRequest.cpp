/*
 * Prefers the server's own error text, if the description is a JSON object with one.
 */
#include "net/AsyncServerRequest.h"

#include "core/json/JSON.h"

namespace game {

ServerApiError AsyncServerRequest::readable(const ServerApiError& error) {
    JSONNode json = JSON::objectOf(error.description);
    return JSON::isNull(json, "error") ? error : ServerApiError{error.type, json["error"].value()};
}

}
