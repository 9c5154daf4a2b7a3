/*
 * Writes a letter as the JSON that goes to the server and reads one back from a record; whether it
 * was read is kept apart, in the device's preferences under the letter's number.
 */
#include "social/letters/UserRequest.h"

#include "core/json/JSONNumbers.h"
#include "engine/device/Prefs.h"

namespace game {

// The blank before the number is part of the stored key: without it, letters already read would
// count as unread.
static std::string readKey(int id) { return "request_read_ " + Text::toText(id); }

bool UserRequest::isRead() const { return id && Prefs::getInt(readKey(*id)) == 1; }

void UserRequest::setRead(bool isRead) const {
    if (!id) return;
    Prefs::setInt(readKey(*id), isRead);
    Prefs::save();
}

JSONNode UserRequest::toJSON() const {
    JSONClass json;
    json["request_id"] = Text::toText(requestId);
    json["to"] = to;
    if (id) json["id"] = Text::toText(*id);
    json["social_request_id"] = "";
    return json;
}

UserRequest UserRequest::fromJSON(const JSONNode& record) {
    // An absent sender can come as the text "null", which would otherwise pass for an id.
    auto textOf = [](const JSONNode& value) { return value.value() == "null" ? "" : value.value(); };
    auto kind = record.isObject() ? JSONNumbers::parse<int>(record["request_id"]) : std::nullopt;
    if (!kind) throw JSONError("no kind of letter");
    UserRequest request;
    request.requestId = *kind;
    request.to = record["to"].value();
    request.id = JSONNumbers::parse<int>(record["id"]);
    const JSONNode sender = record["user"];
    if (sender.isObject()) request.fromId = textOf(sender["uid"]);
    return request;
}

}
