// The letters between the player and friends; docs/server.md has their form.
#pragma once

#include "core/ports/IServerApi.h"
#include "core/ports/ServerApiCallbacks.h"

namespace game {

class ISocialRequestModelProviderServerApi : public virtual IServerApi {
public:
    virtual void getAllSocialRequests(ServerApiCallbacks callbacks) = 0;
    virtual void createSocialRequests(const std::string& serializedSocialRequests,
                                      ServerApiCallbacks callbacks) = 0;
    // The answer has what they bring. The same ids bring the same again, so that none is lost with an answer.
    virtual void removeSocialRequests(const std::vector<int>& ids, ServerApiCallbacks callbacks) = 0;
};

}
