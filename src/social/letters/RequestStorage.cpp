/*
 * Keeps the server's list of letter kinds and translates between type and id. A new list replaces
 * the old one as a whole.
 */
#include "social/letters/RequestStorage.h"

#include "core/json/JSONNumbers.h"

namespace game {

DESCRIBE(RequestStorage) { d.base<Scriptlet>(); }

static int wholeNumber(const JSONNode& value) {
    // An empty value counts as 0, while text such as "abc" throws and so rejects the list.
    if (value.value().empty()) return 0;
    if (auto number = JSONNumbers::parse<int>(value)) return *number;
    throw JSONError("\"" + value.value() + "\" is no whole number");
}

void RequestStorage::loadRequests(const JSONNode& list) {
    if (!list.isArray()) throw JSONError("Should pass a JSON array");
    // Filled apart from requests_, so a fault halfway leaves the former kinds in place.
    std::vector<Request> requests;
    for (const JSONNode& one : list.childs()) {
        Request request{wholeNumber(one["id"]), one["type"].value(), wholeNumber(one["cooldown"])};
        // Of two entries with one type the later wins, so a type is held once.
        auto same = std::ranges::find(requests, request.type, &Request::type);
        same == requests.end() ? requests.push_back(request) : void(*same = request);
    }
    requests_ = std::move(requests);
}

const Request* RequestStorage::find(const std::string& type) const {
    auto found = std::ranges::find(requests_, type, &Request::type);
    return found == requests_.end() ? nullptr : &*found;
}

const Request& RequestStorage::getByType(const std::string& type) const {
    if (auto request = find(type)) return *request;
    throw Error("there are no letters of the type " + type);
}

std::string RequestStorage::getTypeById(int id) const {
    auto found = std::ranges::find(requests_, id, &Request::id);
    return found == requests_.end() ? "" : found->type;
}

}
