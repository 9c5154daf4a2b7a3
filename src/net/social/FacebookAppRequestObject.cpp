#include "net/social/FacebookAppRequestObject.h"

namespace game {

bool FacebookAppRequestObject::parse(const JSONNode& record) {
    for (auto* required : {"id", "message", "created_time"})
        if (record[required] == nullptr) return false;
    setObjectId(record["id"].value());
    applicationInfo.parse(record["application"]);
    targetUser.parse(record["to"]);
    fromUser.parse(record["from"]);
    message = record["message"].value();
    createdTime = record["created_time"].value();
    data = record["data"].value();
    return true;
}

}
