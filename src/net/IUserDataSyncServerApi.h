// Sends the player's data to the game server.
#pragma once

#include "core/ports/IServerApi.h"
#include "core/ports/ServerApiCallbacks.h"

namespace game {

class IUserDataSyncServerApi : public virtual IServerApi {
public:
    // The player's whole data as one document.
    virtual void syncAllUserData(const std::string& serializedUserData, ServerApiCallbacks callbacks) = 0;
};

}
