// What the game server knows of the player beside the progress, and the player's right to a copy of it or to its end.
#pragma once

#include "net/CommonAuthorizedServerApi.h"

namespace game {

class UserInteractionServerApi : public CommonAuthorizedServerApi {
public:
    using CommonAuthorizedServerApi::CommonAuthorizedServerApi;

    Event<> userInfoChanged; // the server has taken a change

    // Each waits for the session, with a `timeout` only for so many seconds.
    void getUserInfoFromServer(ServerApiCallbacks callbacks, double timeout = 0) {
        sendAuthorizedRequest(info, RequestType::GET, std::move(callbacks), {}, timeout);
    }
    void changeUserInfo(const ServerApiCallbacks& callbacks, const JSONNode& data) {
        ServerApiCallbacks telling = callbacks;
        telling.success = {this, [this, callbacks](const JSONNode& answer) {
                               userInfoChanged.raise();
                               callbacks.success(answer);
                           }};
        sendAuthorizedRequest(info, RequestType::PUT, telling, data.toString());
    }
    void getUserGDPRInfoFromServer(ServerApiCallbacks callbacks, double timeout = 0) {
        sendAuthorizedRequest("/mobile/gdpr/download-request", RequestType::POST, std::move(callbacks), {},
                              timeout);
    }
    void deleteUserInfoFromServer(ServerApiCallbacks callbacks, double timeout = 0) {
        sendAuthorizedRequest("/mobile/gdpr/delete", RequestType::POST, std::move(callbacks), {}, timeout);
    }
    void deleteUserProgressFromServer(ServerApiCallbacks callbacks, double timeout = 0) {
        sendAuthorizedRequest("/mobile/me", RequestType::DELETE, std::move(callbacks), {}, timeout);
    }

private:
    static constexpr const char* info = "/mobile/user-info";
};

}
