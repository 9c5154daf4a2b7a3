/*
 * Guards and carries out changes of scene. Plain requests pass through ask(), which drops them
 * during another change, and then go(). A level takes a longer way: loadLevel() locks the screen
 * and has the board loaded, onBoard() leaves the level in LobbyToInGamePasser and changes the
 * scene, and onSceneLoaded() picks it up there, starts play and adds the scenarios. The lock
 * covers the time until SceneLoaderManager takes over, so isLoading() has no gap between the two.
 */
#include "app/GameSceneLoader.h"

#include "app/scenes/SceneLoaderManager.h"
#include "app/startup/RuxaSimpleLoaderView.h"
#include "core/log/DebugConsole.h"
#include "core/log/DebugModel.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/sync/WaitForSyncOperation.h"
#include "goods/claims/PlayerWallet.h"
#include "level/boosts/StartBoostersQueueController.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/LobbyToInGamePasser.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "presentation/scenarios/FreeBoostersScenario.h"
#include "presentation/scenarios/LoseScenario.h"
#include "presentation/scenarios/StartScenario.h"
#include "presentation/scenarios/WinScenario.h"
#include "ui/popups/IPopupManager.h"

namespace game {

static std::shared_ptr<InGameModel> playedBoard; // what was `ownBoard` of this level

DESCRIBE(GameSceneLoader) {
    d.base<Scriptlet>();
    d.field("LevelResourcePopup", &GameSceneLoader::levelResourcePopup).tag("names", "popups");
}

void GameSceneLoader::onCreate() {
    ComponentProvider::registerComponent<IGameSceneLoader>(this);
    Scenes::loaded.add({this, &GameSceneLoader::onSceneLoaded});
}

std::shared_ptr<LvlModel> GameSceneLoader::nextLevel() const {
    auto levels = RuxaLevelManager::instance();
    return levels ? levels->getLastAvailableLevel() : nullptr;
}

void GameSceneLoader::loadScene(SceneType type) {
    ask(ScenesContainer::instance()->getSceneDescription(type));
}
void GameSceneLoader::loadSceneByTag(const std::string& tag) {
    ask(ScenesContainer::instance()->getSceneDescriptionByTag(tag));
}
void GameSceneLoader::loadSceneAndWaitForSync(SceneType type) {
    ask(ScenesContainer::instance()->getSceneDescription(type), true);
}

bool GameSceneLoader::isLoading() const { return screen_ || SceneLoaderManager::instance()->isLoading(); }

// An unknown scene arrives here as null and is ignored, like a request during a change.
void GameSceneLoader::ask(const SceneDescription* scene, bool waitsForSync) {
    if (!isLoading() && scene) go(*scene, waitsForSync);
}

void GameSceneLoader::loadLobby() {
    // A home scene that has been set goes before both the lobby the player came from and the usual
    // one.
    if (auto& home = RuxaSimpleLoaderView::home; !home.empty())
        return ask(ScenesContainer::instance()->getSceneDescription(home));
    auto lobby = ScenesContainer::instance()->getSceneDescription(cameFrom_);
    // Leads back only out of a level, and only if the remembered lobby is still found by its name;
    // otherwise the usual lobby is asked for.
    bool leadsBack = lobby && SceneLoaderManager::activeSceneType() == SceneType::InGame;
    ask(leadsBack ? lobby : ScenesContainer::instance()->getSceneDescription(SceneType::Lobby));
}

bool GameSceneLoader::loadLevel(std::shared_ptr<LvlModel> lvl, bool showPopups) {
    if (!lvl || isLoading()) return false;
    // A bot and the editor need no life.
    if (!bot && !LobbyToInGamePasser::instance()->isEditor && !PlayerWallet::hasLife()) {
        auto popups = D::i<IPopupManager>();
        if (showPopups && popups) popups->openPopup(levelResourcePopup);
        // True here means that a popup was opened instead of the level; without one the caller
        // learns that nothing happened.
        return showPopups && popups;
    }
    auto scene = SceneLoaderManager::activeSceneType();
    if (scene == SceneType::Lobby) cameFrom_ = Scenes::activeName();
    bool isAgain = scene == SceneType::InGame && lvl == LobbyToInGamePasser::instance()->lastRunnedLvl;
    // Playing the same level again from within takes the last own board, unless a new one has been
    // set. From the lobby the level has its own board again.
    if (isAgain && !ownBoard) ownBoard = playedBoard;
    // Locked before the board is asked for, so a second request is refused from here on, even if
    // the answer comes during the call.
    screen_ = D::i<IUILocker>()->lockGui();
    RuxaLevelManager::instance()->loadInGame(lvl,
                                             {this, [this, lvl](auto& selector) { onBoard(lvl, selector); }});
    return true;
}

void GameSceneLoader::onBoard(const std::shared_ptr<LvlModel>& lvl,
                              const std::shared_ptr<InGameSelectorModel>& selector) {
    auto passer = LobbyToInGamePasser::instance();
    // Has to come before the targets are set, so that it can't clear them.
    passer->reset();
    if (lvl->inGame()) {
        passer->targetlvl = lvl;
        passer->targetSelector = selector;
        // Calls go() and not ask(): the screen is still locked for this very change, and ask()
        // would refuse it.
        return go(*ScenesContainer::instance()->getSceneDescription(SceneType::InGame));
    }
    DebugConsole::log("inGameModel loading error", LogType::Warning);
    go(*ScenesContainer::instance()->getSceneDescription(SceneType::Lobby));
}

void GameSceneLoader::go(const SceneDescription& scene, bool waitsForSync) {
    Service<IAwaitable> sync;
    if (waitsForSync) sync = std::make_shared<WaitForSyncOperation>();
    SceneLoaderManager::instance()->loadScene(scene.name(), false, sync);
    // Released only after the manager has been asked, or another request could slip in between.
    screen_.release(); // the manager has its own
}

void GameSceneLoader::onSceneLoaded() {
    auto scene = Scenes::find<ILevelScene>();
    auto passer = LobbyToInGamePasser::instance();
    // Runs after every scene that loads, so it stops at those without a level to play.
    if (!scene || !passer->targetlvl) return;
    passer->lastRunnedLvl = passer->targetlvl;
    // Moves the chosen boosts out, so they count for one start only, and keeps them for the queue
    // below.
    passer->lastStartBoostUsage = std::exchange(passer->startBoostUsage, {});
    if (bot || hasNoLessons) DebugModel::disableHints = true;
    // The own board serves one level and is then remembered. A level without one clears the
    // memory, so an older board can't come back.
    playedBoard = std::exchange(ownBoard, nullptr);
    // Play gets a copy, which leaves the remembered board untouched for the next try.
    if (playedBoard) passer->targetlvl->setInGame(playedBoard->deepClone());
    scene->play(passer->targetlvl);
    auto session = S::di<FMInGameCycleController>();
    session->node()->add<StartBoostersQueueController>()->addBoostsToQueue(passer->lastStartBoostUsage);
    session->node()->add<StartScenario>();
    session->node()->add<WinScenario>();
    session->node()->add<FreeBoostersScenario>();
    session->node()->add<LoseScenario>();
    // Comes last, when the queue and all scenarios are in place.
    if (bot) bot(session);
}

}
