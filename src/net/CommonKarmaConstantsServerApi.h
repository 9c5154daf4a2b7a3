// The game server's rules for how levels adapt to players.
#pragma once

#include "net/CommonAuthorizedServerApi.h"

namespace game {

class CommonKarmaConstantsServerApi : public CommonAuthorizedServerApi {
public:
    using CommonAuthorizedServerApi::CommonAuthorizedServerApi;

    void getKarmaParameters(ServerApiCallbacks callbacks) {
        sendAuthorizedRequest("/karma/constants", RequestType::GET, std::move(callbacks));
    }
};

}
