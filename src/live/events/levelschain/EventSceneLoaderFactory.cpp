/*
 * Copies the loader blueprint and hooks setBackground to the copy before the callback gets it, so
 * that the event's picture can be put in when the loader asks for it.
 */
#include "live/events/levelschain/EventSceneLoaderFactory.h"

#include "app/bundles/CommonAssetBundleManager.h"
#include "live/events/levelschain/LevelsChainSingleEvent.h"

namespace game {

DESCRIBE(EventSceneLoaderFactory) { d.base<SceneLoaderFactory>(); }

void EventSceneLoaderFactory::createSceneLoader(const std::string&, Action<Ref<SceneLoader>> callback) {
    auto loader = copy(sceneLoaderBlueprint);
    if (loader) loader->backgroundNeeded.add({this, &EventSceneLoaderFactory::setBackground});
    callback(loader);
}

void EventSceneLoaderFactory::setBackground(const Ref<SceneLoader>& loader) {
    auto event = node()->get<LevelsChainSingleEvent>();
    auto picture = CommonAssetBundleManager::instance()->loadAssetFromBundle<Sprite>(event->loader());
    // Without a picture the loader keeps the background it has.
    if (picture) loader->setBackground(picture);
}

}
