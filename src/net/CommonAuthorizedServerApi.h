// Calls that need a log-in. They wait for the session, and ask for a new one when that takes long; what is refused for
// an old token is sent again with a new one, so that the caller never learns of it. What was
// meant for one player fails when another one has logged in meanwhile.
#pragma once

#include "core/ports/IAuthorizationServerApi.h"
#include "net/BaseServerApi.h"

namespace game {

class CommonAuthorizedServerApi : public BaseServerApi,
                                  public IAuthorizedServerApi,
                                  public std::enable_shared_from_this<CommonAuthorizedServerApi> {
public:
    static constexpr double reloginOnWaitTimeout = 45, longestPause = 60; // seconds

    CommonAuthorizedServerApi(std::string hostUrl, std::shared_ptr<IAuthorizationServerApi> authServerApi)
        : BaseServerApi(std::move(hostUrl)), authServerApi_(std::move(authServerApi)) {}

    void sendAuthorizedRequest(const std::string& route, RequestType requestType,
                               ServerApiCallbacks callbacks, const std::string& data = {},
                               double timeout = 0) override;

protected:
    virtual bool checkAvailability() const; // calls may be sent now

    const std::shared_ptr<IAuthorizationServerApi> authServerApi_;

private:
    struct Call {
        std::string route;
        RequestType requestType;
        ServerApiCallbacks callbacks;
        std::string data;
        double deadline; // in real time
        std::string userId;
        double pause = 1; // in seconds, before it is sent again; grows with each refusal
    };
    void run(const Call& call);
    void relogin();
    Steplet waitForAuth(Call call, bool wasRefused);
};

}
