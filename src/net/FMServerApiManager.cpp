/*
 * Builds the endpoints for one host and registers them, so that the rest of the game can look them
 * up. Those that need a log-in are all handed the same session object: one log-in serves them
 * together, and a change of player shows in each of them at once. A new endpoint of that kind has
 * to get this session too, not one of its own.
 */
#include "net/FMServerApiManager.h"

#include "net/CommonAuthorizationServerApi.h"
#include "net/CommonFocusGroupsServerApi.h"
#include "net/CommonKarmaConstantsServerApi.h"
#include "net/CommonPlayerProgressProviderServerApi.h"
#include "net/CommonSocialRequestModelProviderServerApi.h"
#include "net/CommonUpdateFileApi.h"
#include "net/CommonUserDataSyncServerApi.h"
#include "net/DeeplinksServerApi.h"
#include "net/InGameFocusGroupUpdatingServerApi.h"
#include "net/ModificationsSyncServerApi.h"
#include "net/NotificationServerApi.h"
#include "net/StripeServerApi.h"
#include "net/TournamentsServerApi.h"
#include "net/UserInteractionServerApi.h"

namespace game {

FMServerApiManager::FMServerApiManager(const std::string& hostUrl, const std::string& deviceId) {
    if (hostUrl.empty()) return;
    // This comes first because the constructors below take it. It has to be held by a shared
    // pointer, as the class hands out weak ones to itself and the endpoints keep it alive.
    auto session = std::make_shared<CommonAuthorizationServerApi>(hostUrl, deviceId);
    registrateServerApi(session);
    // The base class is an endpoint in its own right, for callers that name the route themselves.
    registrateServerApi(std::make_shared<CommonAuthorizedServerApi>(hostUrl, session));
    registrateServerApi(std::make_shared<CommonUserDataSyncServerApi>(hostUrl, session));
    registrateServerApi(std::make_shared<CommonSocialRequestModelProviderServerApi>(hostUrl, session));
    registrateServerApi(std::make_shared<CommonPlayerProgressProviderServerApi>(hostUrl, session));
    // Built without the session, so its requests don't wait for a log-in.
    registrateServerApi(std::make_shared<CommonUpdateFileApi>(hostUrl));
    registrateServerApi(std::make_shared<CommonFocusGroupsServerApi>(hostUrl, session));
    registrateServerApi(std::make_shared<CommonKarmaConstantsServerApi>(hostUrl, session));
    registrateServerApi(std::make_shared<DeeplinksServerApi>(hostUrl, session));
    registrateServerApi(std::make_shared<InGameFocusGroupUpdatingServerApi>(hostUrl));
    registrateServerApi(std::make_shared<ModificationsSyncServerApi>(hostUrl, session));
    registrateServerApi(std::make_shared<NotificationServerApi>(hostUrl, session));
    registrateServerApi(std::make_shared<StripeServerApi>(hostUrl, session));
    registrateServerApi(std::make_shared<TournamentsServerApi>(hostUrl, session));
    registrateServerApi(std::make_shared<UserInteractionServerApi>(hostUrl, session));
}

}
