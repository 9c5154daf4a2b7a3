#include "app/GameSceneLoader.h"

#include "app/BotPlayer.h"
#include "app/SceneCurtain.h"
#include "core/log/DebugConsole.h"
#include "core/log/DebugModel.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/registry/SceneManagerExtended.h"
#include "data/sync/WaitForSyncOperation.h"
#include "engine/scene/Time.h"
#include "level/boosts/StartBoostersQueueController.h"
#include "level/session/LobbyToInGamePasser.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "presentation/popups/PlayerWallet.h"
#include "presentation/scenarios/LoseScenario.h"
#include "presentation/scenarios/StartScenario.h"
#include "presentation/scenarios/WinScenario.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(GameSceneLoader) {
    d.base<Scriptlet>();
    d.field("LevelResourcePopup", &GameSceneLoader::levelResourcePopup);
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

void GameSceneLoader::ask(const SceneDescription* scene, bool waitsForSync) {
    if (!screen_ && scene) go(*scene, waitsForSync);
}

bool GameSceneLoader::loadLevel(std::shared_ptr<LvlModel> lvl, bool showPopups) {
    if (!lvl || screen_) return false;
    if (!botPlays && !PlayerWallet::hasLife()) {
        auto popups = D::i<IPopupManager>();
        if (showPopups && popups) popups->openPopup(levelResourcePopup);
        return showPopups && popups;
    }
    screen_ = D::i<IUILocker>()->lockGui();
    RuxaLevelManager::instance()->loadInGame(lvl,
                                             {this, [this, lvl](auto& selector) { onBoard(lvl, selector); }});
    return true;
}

void GameSceneLoader::onBoard(const std::shared_ptr<LvlModel>& lvl,
                              const std::shared_ptr<InGameSelectorModel>& selector) {
    auto passer = LobbyToInGamePasser::instance();
    passer->reset();
    if (lvl->inGame()) {
        passer->targetlvl = lvl;
        passer->targetSelector = selector;
        return go(*ScenesContainer::instance()->getSceneDescription(SceneType::InGame));
    }
    DebugConsole::log("inGameModel loading error", LogType::Warning);
    go(*ScenesContainer::instance()->getSceneDescription(SceneType::Lobby));
}

void GameSceneLoader::go(const SceneDescription& scene, bool waitsForSync) {
    if (!screen_) screen_ = D::i<IUILocker>()->lockGui();
    startSteplet(change(scene.name(), waitsForSync));
}

Steplet GameSceneLoader::change(std::string scene, bool waitsForSync) {
    auto curtain = Scenes::find<SceneCurtain>(Inactive::Include);
    if (curtain) co_yield curtain->close();
    if (waitsForSync) co_yield WaitForSyncOperation().execute();
    // What still goes on in the old scene would miss its services.
    Lock stillness = Time::hold(0);
    co_yield nullptr;
    SceneLoad load = SceneManagerExtended::loadScene(scene);
    co_yield load;
    stillness.release();
    co_yield nullptr; // the new scene's first frame is the longest
    screen_.release();
    if (curtain) co_yield curtain->open();
}

void GameSceneLoader::onSceneLoaded() {
    auto scene = Scenes::find<ILevelScene>();
    auto passer = LobbyToInGamePasser::instance();
    if (!scene || !passer->targetlvl) return;
    passer->lastRunnedLvl = passer->targetlvl;
    if (botPlays || hasNoLessons) DebugModel::disableHints = true;
    if (ownBoard) passer->targetlvl->setInGame(std::exchange(ownBoard, nullptr));
    scene->play(passer->targetlvl);
    auto session = S::di<FMInGameCycleController>();
    session->node()->add<StartBoostersQueueController>()->init(session, passer->startBoostUsage);
    session->node()->add<StartScenario>();
    session->node()->add<WinScenario>();
    session->node()->add<LoseScenario>();
    if (botPlays) session->node()->add<BotPlayer>()->init(session);
}

}
