// What the game server knows of the player's reminders. Nobody waits for what fails.
#pragma once

#include "net/CommonAuthorizedServerApi.h"

namespace game {

class NotificationServerApi : public CommonAuthorizedServerApi {
public:
    using CommonAuthorizedServerApi::CommonAuthorizedServerApi;

    void getStatus(Action<JSONNode> success) {
        sendAuthorizedRequest(path, RequestType::GET, {std::move(success), {}});
    }
    void updateSettings(const JSONNode& data, Action<JSONNode> success) {
        sendAuthorizedRequest(path, RequestType::PUT, {std::move(success), {}}, data.toString());
    }

private:
    static constexpr const char* path = "/mobile/notifications";
};

}
