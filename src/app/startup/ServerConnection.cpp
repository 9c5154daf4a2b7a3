/*
 * Builds the server API from the build's server address and the device id, then registers it
 * together with the user data reloader and the server-side prefs.
 */
#include "app/startup/ServerConnection.h"

#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/DeviceIDHelper.h"
#include "data/prefs/ServerSidePrefs.h"
#include "data/sync/UserDataReloader.h"
#include "net/FMServerApiManager.h"

namespace game {

DESCRIBE(ServerConnection) { d.implements<IStartService>().creates<IStartService>(); }

void ServerConnection::make() {
    auto servers = std::make_shared<FMServerApiManager>(CustomBuildSettings::instance()->serverUrl(),
                                                        DeviceIDHelper::get());
    // Registered under its interface, which is the type to ask the registry for.
    ComponentProvider::registerComponent<IServerApiManager>(servers);
    ComponentProvider::registerComponent<IUserDataReloader>(std::make_shared<UserDataReloader>());
    auto serverPrefs = std::make_shared<ServerSidePrefs>();
    ComponentProvider::registerComponent<ServerSidePrefs>(serverPrefs);
    // Comes last, when all three are registered, so whatever init() sets off can find them.
    serverPrefs->init(*servers);
}

}
