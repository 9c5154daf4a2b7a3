// Data files that may be renewed from a server.
#pragma once

#include "core/ports/IServerApi.h"
#include "core/ports/ServerApiCallbacks.h"

namespace game {

class IUpdateFileApi : public virtual IServerApi {
public:
    // What the server says of the newest version of the file; folder and ending of its name don't matter.
    virtual void downloadMetafile(const std::string& fileName, ServerApiCallbacks callbacks) = 0;
    // From any address, so without the token of the log-in. Fails when there is no connection, no file or an empty one.
    virtual void downloadFile(const std::string& fileUrl, Action<std::string> success,
                              Action<ServerApiError> fail) = 0;
};

}
