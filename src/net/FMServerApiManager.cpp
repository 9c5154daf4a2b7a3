#include "net/FMServerApiManager.h"

#include "net/CommonAuthorizationServerApi.h"
#include "net/ModificationsSyncServerApi.h"

namespace game {

FMServerApiManager::FMServerApiManager(const std::string& hostUrl, const std::string& deviceId) {
    if (hostUrl.empty()) return;
    auto session = std::make_shared<CommonAuthorizationServerApi>(hostUrl, deviceId);
    registrateServerApi(session);
    registrateServerApi(std::make_shared<CommonAuthorizedServerApi>(hostUrl, session));
    registrateServerApi(std::make_shared<ModificationsSyncServerApi>(hostUrl, session));
}

}
