/*
 * Holds back the news of another progress until the temporary scene between two others is loaded,
 * then hands it to ServiceStarter.
 */
#include "app/startup/NewProgress.h"

#include "app/scenes/SceneLoaderManager.h"
#include "app/startup/ServiceStarter.h"
#include "core/eventbus/GameEvents.h"
#include "core/registry/ComponentProvider.h"
#include "engine/scene/Scenes.h"

namespace game {

DESCRIBE(NewProgress) { d.base<Scriptlet>().implements<IStartService>(); }

void NewProgress::make() {
    subscribe<ProgressReceived>({this, &NewProgress::onProgressReceived});
    if (auto scenes = SceneLoaderManager::instance())
        scenes->tmpSceneLoaded.add({this, &NewProgress::onSceneGone});
}

void NewProgress::onProgressReceived(const ProgressReceived& news) {
    // Later news that isn't of another progress must not cancel a notice still due.
    isDue_ |= news.isAnother;
    // If that scene is already active, there is no need to wait for its event.
    if (Scenes::activeName() == SceneLoader::tmpSceneName) onSceneGone();
}

void NewProgress::onSceneGone() {
    if (std::exchange(isDue_, false)) D::i<ServiceStarter>()->onNewProgress();
}

}
