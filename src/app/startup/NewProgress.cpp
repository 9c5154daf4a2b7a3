#include "app/startup/NewProgress.h"

#include "app/scenes/SceneLoaderManager.h"
#include "app/startup/ServiceStarter.h"
#include "app/startup/Services.h"
#include "core/eventbus/GameEvents.h"

namespace game {

DESCRIBE(NewProgress) { d.base<Scriptlet>().implements<IStartService>(); }

void NewProgress::make() {
    subscribe<ProgressReceived>({this, &NewProgress::onProgressReceived});
    if (auto scenes = SceneLoaderManager::instance())
        scenes->tmpSceneLoaded.add({this, &NewProgress::onSceneGone});
}

void NewProgress::onProgressReceived(const ProgressReceived& news) {
    isDue_ |= news.isJoined || news.isOtherPlayer;
}

void NewProgress::onSceneGone() {
    if (std::exchange(isDue_, false)) ServiceStarter::renew(Services::instance()->ofPlayer);
}

}
