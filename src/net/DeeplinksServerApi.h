// What the game server has for those who come by a link; docs/server.md has the answers. The device goes by a name with which
// nobody can log in.
#pragma once

#include "core/settings/DeviceIDHelper.h"
#include "core/util/StringTools.h"
#include "net/CommonAuthorizedServerApi.h"

namespace game {

class DeeplinksServerApi : public CommonAuthorizedServerApi {
public:
    using CommonAuthorizedServerApi::CommonAuthorizedServerApi;

    void getDeepLinkInfo(ServerApiCallbacks callbacks, const std::string& id) {
        sendAuthorizedRequest("/deeplink/:" + path(id), RequestType::GET, std::move(callbacks));
    }
    void markDeepLinkAsUsed(ServerApiCallbacks callbacks, const std::string& id) {
        sendAuthorizedRequest("/deeplink/" + path(id), RequestType::POST, std::move(callbacks));
    }

private:
    static std::string path(const std::string& id) {
        return DeviceIDHelper::getAnonymous() + "/" + StringTools::escape(id);
    }
};

}
