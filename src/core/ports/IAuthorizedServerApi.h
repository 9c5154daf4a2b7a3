// The endpoint for calls that need a log-in session. They wait until the session is open, and come back after a
// new log-in when the server refuses the old one.
#pragma once

#include "core/ports/IServerApi.h"
#include "core/ports/ServerApiCallbacks.h"

namespace game {

enum class RequestType { GET, POST, PUT, DELETE };

class IAuthorizedServerApi : public virtual IServerApi {
public:
    // `route` is the path on the server, such as "/mobile/modifications". A GET sends no data. A call that waits for the
    // session longer than `timeout` seconds fails with the type "timeout"; 0: it waits for ever.
    virtual void sendAuthorizedRequest(const std::string& route, RequestType requestType,
                                       ServerApiCallbacks callbacks, const std::string& data = {},
                                       double timeout = 0) = 0;
};

}
