// How far friends are; docs/server.md has the answers. They are named by their ids in the social network.
#pragma once

#include "core/ports/IServerApi.h"
#include "core/ports/ServerApiCallbacks.h"

namespace game {

class IPlayerProgressProviderServerApi : public virtual IServerApi {
public:
    // The best of them in a level, at most `limit`.
    virtual void loadPlayerTopOnLevel(const std::vector<std::string>& playerIds, const std::string& lvlName,
                                      int limit, ServerApiCallbacks callbacks) = 0;
    virtual void loadPlayerProgress(const std::vector<std::string>& playerIds,
                                    ServerApiCallbacks callbacks) = 0;
};

}
