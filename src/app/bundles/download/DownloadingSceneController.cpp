/*
 * Remembers the one bundle that the player waits for and the kind of scene to return to. A request
 * forces the download and, where needed, loads the downloading scene. Once that scene is loaded, a
 * routine waits there until the bundle has come, and then leads on. An empty currentBundle_ means
 * that nobody waits, and the other methods rely on this.
 */
#include "app/bundles/download/DownloadingSceneController.h"

#include "app/bundles/download/AssetBundleDownloader.h"
#include "app/scenes/SceneLoaderManager.h"
#include "core/log/DebugConsole.h"

namespace game {

DESCRIBE(DownloadingSceneController) { d.base<Scriptlet>(); }

void DownloadingSceneController::onCreate() {
    Singleton::onCreate();
    node()->root()->keepAcrossScenes();
    listen(Scenes::loaded, {this, &DownloadingSceneController::onSceneLoaded});
}

// A bundle that isn't in the download order also counts as completed, so nobody waits for it
// without end.
bool DownloadingSceneController::completed() const {
    return currentBundle_.empty() ||
           AssetBundleDownloader::instance()->numOperationsUpTo(currentBundle_) == 0;
}

bool DownloadingSceneController::runBundleDownloading(const std::string& bundleName, SceneType returnTo,
                                                      bool startLoading) {
    auto downloader = AssetBundleDownloader::instance();
    // A finished wait is cleared first, to make way for a new one. While another bundle is still
    // awaited, the answer is true, but neither that bundle nor its destination changes.
    if (completed()) currentBundle_.clear();
    if (!currentBundle_.empty()) return true;
    if (downloader->numOperationsUpTo(bundleName) == 0) return false;
    if (!startLoading) return true;
    DebugConsole::log("The player waits for the bundle " + bundleName);
    currentBundle_ = bundleName;
    returnTo_ = returnTo;
    downloader->forceDownload(bundleName);
    auto* scene = ScenesContainer::instance()->getSceneDescription(SceneType::Downloading);
    auto scenes = SceneLoaderManager::instance(); // a change that is under way leads there by itself
    if (returnTo != SceneType::Unknown && !scenes->isLoading()) scenes->loadScene(scene->name());
    return true;
}

bool DownloadingSceneController::runBundlesDownloading(const std::vector<std::string>& bundleNames,
                                                       SceneType returnTo) {
    auto operations = [](auto& name) { return AssetBundleDownloader::instance()->numOperationsUpTo(name); };
    // Picks the bundle with the most downloads before it: of 0, 3 and 2 the second. An empty list
    // gives false, and so does one in which all are there.
    auto last = std::ranges::max_element(bundleNames, {}, operations);
    return last != bundleNames.end() && runBundleDownloading(*last, returnTo);
}

void DownloadingSceneController::onSceneLoaded() {
    if (SceneLoaderManager::activeSceneType() == SceneType::Downloading) startSteplet(returnWhenItIsThere());
}

Steplet DownloadingSceneController::returnWhenItIsThere() {
    // Also waits for a scene change to end before it asks for the next.
    auto scenes = SceneLoaderManager::instance();
    while (!completed() || scenes->isLoading()) co_yield nullptr;
    currentBundle_.clear();
    auto* scene = ScenesContainer::instance()->getSceneDescription(returnTo_);
    if (!scene) scene = ScenesContainer::instance()->getSceneDescription(SceneType::Lobby);
    scenes->loadScene(scene->name());
}

// Clearing the name makes completed() true, so the waiting routine goes on by itself, now to the
// lobby. The download isn't cancelled.
void DownloadingSceneController::goOnWithoutIt() {
    currentBundle_.clear();
    returnTo_ = SceneType::Lobby;
}

}
