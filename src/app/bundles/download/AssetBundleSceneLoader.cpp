/*
 * Decides, before a scene is loaded, whether its bundle is on the device, and if not, may send the
 * load to the downloading scene instead. Both kinds of load then end in loadLevel(), which finds
 * the bundle from the scene's name.
 */
#include "app/bundles/download/AssetBundleSceneLoader.h"

#include "app/bundles/CommonAssetBundleManager.h"
#include "app/bundles/download/DownloadingSceneController.h"
#include "core/registry/SceneManagerExtended.h"

namespace game {

DESCRIBE(AssetBundleSceneLoader) { d.base<SceneLoader>(); }

// An unknown scene, like one without a bundle, gives an empty name, which counts as being here.
static std::string bundleOf(const SceneDescription* scene) { return scene ? scene->assetBundleName() : ""; }

Steplet AssetBundleSceneLoader::getSceneLoadOperation() {
    auto scenes = ScenesContainer::instance();
    auto* scene = scenes->getSceneDescription(sceneName());
    std::string bundle = bundleOf(scene);
    bool isHere =
        bundle.empty() || CommonAssetBundleManager::instance()->existsCurrentOrIncludedBundle(bundle);
    if (!isHere && DownloadingSceneController::instance()->runBundleDownloading(bundle, scene->type))
        redirect(scenes->getSceneDescription(SceneType::Downloading)->name());
    // sceneName() is read again, after a possible redirect. That is also why loadLevel() looks the
    // bundle up itself and isn't handed the one from above.
    return loadLevel(sceneName());
}

Steplet AssetBundleSceneLoader::loadLevel(std::string name) {
    std::string bundle = bundleOf(ScenesContainer::instance()->getSceneDescription(name));
    co_yield CommonAssetBundleManager::instance()->loadLevelAsync(bundle, name);
    if (SceneManagerExtended::latestLoad().failed()) hasFailed_ = true;
}

}
