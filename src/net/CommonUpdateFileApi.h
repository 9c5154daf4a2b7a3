// Files of the game server, and of wherever it says that they lie.
#pragma once

#include "engine/base/Steplet.h"
#include "net/BaseServerApi.h"
#include "net/IUpdateFileApi.h"

namespace game {

class CommonUpdateFileApi : public BaseServerApi, public IUpdateFileApi {
public:
    using BaseServerApi::BaseServerApi;

    void downloadMetafile(const std::string& fileName, ServerApiCallbacks callbacks) override;
    void downloadFile(const std::string& fileUrl, Action<std::string> success,
                      Action<ServerApiError> fail) override;

private:
    static Steplet download(std::string fileUrl, Action<std::string> success, Action<ServerApiError> fail);
};

}
