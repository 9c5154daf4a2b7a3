// Leaves a copy of the player's whole data on the game server. The game itself sends changes.
#pragma once

#include "net/CommonAuthorizedServerApi.h"
#include "net/IUserDataSyncServerApi.h"

namespace game {

class CommonUserDataSyncServerApi : public CommonAuthorizedServerApi, public IUserDataSyncServerApi {
public:
    using CommonAuthorizedServerApi::CommonAuthorizedServerApi;

    void syncAllUserData(const std::string& serializedUserData, ServerApiCallbacks callbacks) override {
        sendAuthorizedRequest("/mobile/sync", RequestType::PUT, std::move(callbacks), serializedUserData);
    }
};

}
