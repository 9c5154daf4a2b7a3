/*
 * Decides where the start leads once the stages are done. leave() first insists on a required
 * update, then unpacks the level's event bundle and waits for a due life if a level was asked for.
 * After that it tries the level, then a download, and last the start video and the lobby; the
 * first that takes over ends the steplet. The static levelToPlay steers both this and which scene
 * is read ahead.
 */
#include "app/startup/RuxaSimpleLoaderView.h"

#include "app/bundles/CommonAssetBundleManager.h"
#include "app/bundles/EventLevels.h"
#include "app/bundles/download/DownloadingSceneController.h"
#include "app/bundles/download/UserDataBundleVerifier.h"
#include "app/startup/UpdateChecker.h"
#include "app/video/StartVideoController.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/base/Log.h"
#include "engine/scene/PackedTrees.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/IGameSceneLoader.h"

namespace game {

DESCRIBE(RuxaSimpleLoaderView) {
    d.base<SimpleLoaderView>();
    d.field("sceneLoaderFactory", &RuxaSimpleLoaderView::sceneLoaderFactory);
}

void RuxaSimpleLoaderView::prepareNextScene() {
    if (!home.empty()) return; // it may lie in a bundle
    auto type = levelToPlay.empty() ? SceneType::Lobby : SceneType::InGame;
    if (auto scene = ScenesContainer::instance()->getSceneDescription(type))
        preparePackedScene(scene->name());
}

void RuxaSimpleLoaderView::goToNextScene() {
    // Replaces the base version without destroying the node, which must stay while leave() runs
    // and serves as the picture for the change of scene.
    if (!std::exchange(wentToNextScene_, true)) startSteplet(leave());
}

Steplet RuxaSimpleLoaderView::leave() {
    while (UpdateChecker::isUpdateRequired()) co_yield UpdateChecker::askForUpdate();
    // Must come before any scene is loaded below, so that the loader can ask this object for its
    // factory.
    SceneLoaderManager::instance()->registerSceneLoaderProvider(this);
    // For "buoys/4" the slash is at 5, so "buoys" is unpacked before enterLevel() looks the level
    // up. A plain "4" has no slash and skips this.
    if (size_t slash = levelToPlay.find('/'); slash != levelToPlay.npos)
        co_yield EventLevels::unpack(levelToPlay.substr(0, slash));
    // A new player's first lives wait for the game server's answer, for a moment.
    auto isLifeDue = [] { return !PlayerWallet::hasLife() && PlayerWallet::of("life")->timeToRestore() < 1; };
    while (!levelToPlay.empty() && isLifeDue()) co_yield nullptr;
    // The order matters: the download is considered only if no level was entered.
    if (enterLevel() || isDownloadNeeded()) co_return; // that leads on to the lobby
    if (auto video = D::i<StartVideoController>()) {
        video->showVideo();
        while (video && video->isPlaying()) co_yield nullptr;
    }
    D::i<IGameSceneLoader>()->loadLobby();
}

bool RuxaSimpleLoaderView::isDownloadNeeded() {
    if (UserDataBundleVerifier::verify(SceneType::Lobby)) return true;
    auto build = CustomBuildSettings::instance();
    std::string variant = CommonAssetBundleManager::instance()->activeVariant();
    // The "hd" variant is governed by its own switch, any other variant by the MD one. With "hd"
    // and its switch on, the list becomes "ui.hd", "lobbyitems.hd" and "cafevariants.hd".
    if (variant == "hd" ? !build->forceHDBundlesDownload : !build->forceMDBundlesDownload) return false;
    std::vector<std::string> bundles;
    for (const char* name : {"ui.", "lobbyitems.", "cafevariants."}) bundles.push_back(name + variant);
    return DownloadingSceneController::instance()->runBundlesDownloading(bundles, SceneType::Lobby);
}

bool RuxaSimpleLoaderView::enterLevel() const {
    if (levelToPlay.empty()) return false;
    auto models = D::i<AbstractGEManager>()->getModelManager();
    auto level = models->getModel<LvlModel>(levelToPlay);
    if (!level) Log::error("there is no level " + levelToPlay);
    // An unknown level, or one that loadLevel() declines, gives false, and leave() goes on as if
    // none had been asked for.
    return level && D::i<IGameSceneLoader>()->loadLevel(level, false);
}

}
