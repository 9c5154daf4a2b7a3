#include "app/GameSceneLoader.h"

#include "app/BotPlayer.h"
#include "app/SceneCurtain.h"
#include "core/log/DebugConsole.h"
#include "core/log/DebugModel.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/settings/SceneManagerExtended.h"
#include "data/sync/WaitForSyncOperation.h"
#include "engine/scene/Time.h"
#include "level/boosts/StartBoostersQueueController.h"
#include "level/session/LobbyToInGamePasser.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "presentation/scenarios/LoseScenario.h"
#include "presentation/scenarios/PlayerWallet.h"
#include "presentation/scenarios/StartScenario.h"
#include "presentation/scenarios/WinScenario.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(GameSceneLoader) {
    d.base<Scriptlet>();
    d.field("LevelResourcePopup", &GameSceneLoader::LevelResourcePopup);
}

void GameSceneLoader::onCreate() {
    ComponentProvider::RegisterComponent<IGameSceneLoader>(this);
    Scenes::loaded.add({this, &GameSceneLoader::onSceneLoaded});
}

std::shared_ptr<LvlModel> GameSceneLoader::NextLevel() const {
    auto levels = RuxaLevelManager::Instance();
    return levels ? levels->GetLastAvailableLevel() : nullptr;
}

void GameSceneLoader::LoadScene(SceneType type) {
    ask(ScenesContainer::Instance()->GetSceneDescription(type));
}
void GameSceneLoader::LoadSceneByTag(const std::string& tag) {
    ask(ScenesContainer::Instance()->GetSceneDescriptionByTag(tag));
}
void GameSceneLoader::LoadSceneAndWaitForSync(SceneType type) {
    ask(ScenesContainer::Instance()->GetSceneDescription(type), true);
}

void GameSceneLoader::ask(const SceneDescription* scene, bool waitsForSync) {
    if (!screen_ && scene) go(*scene, waitsForSync);
}

bool GameSceneLoader::LoadLevel(std::shared_ptr<LvlModel> lvl, bool showPopups) {
    if (!lvl || screen_) return false;
    if (!botPlays && !PlayerWallet::HasLife()) {
        auto popups = D::I<IPopupManager>();
        if (showPopups && popups) popups->OpenPopup(LevelResourcePopup);
        return showPopups && popups;
    }
    screen_ = D::I<IUILocker>()->LockGui();
    RuxaLevelManager::Instance()->LoadInGame(lvl,
                                             {this, [this, lvl](auto& selector) { onBoard(lvl, selector); }});
    return true;
}

void GameSceneLoader::onBoard(const std::shared_ptr<LvlModel>& lvl,
                              const std::shared_ptr<InGameSelectorModel>& selector) {
    auto passer = LobbyToInGamePasser::Instance();
    passer->Reset();
    if (ownBoard) lvl->SetInGame(std::exchange(ownBoard, nullptr));
    if (lvl->InGame()) {
        passer->Targetlvl = lvl;
        passer->TargetSelector = selector;
        return go(*ScenesContainer::Instance()->GetSceneDescription(SceneType::InGame));
    }
    DebugConsole::Log("inGameModel loading error", LogType::Warning);
    go(*ScenesContainer::Instance()->GetSceneDescription(SceneType::Lobby));
}

void GameSceneLoader::go(const SceneDescription& scene, bool waitsForSync) {
    if (!screen_) screen_ = D::I<IUILocker>()->LockGui();
    startSteplet(change(scene.Name(), waitsForSync));
}

Steplet GameSceneLoader::change(std::string scene, bool waitsForSync) {
    auto curtain = Scenes::find<SceneCurtain>(Inactive::Include);
    if (curtain) co_yield curtain->Close();
    if (waitsForSync) co_yield WaitForSyncOperation().Do();
    // What still goes on in the old scene would miss its services.
    Lock stillness = Time::hold(0);
    co_yield nullptr;
    SceneLoad load = SceneManagerExtended::LoadScene(scene);
    co_yield load;
    stillness.release();
    co_yield nullptr; // the new scene's first frame is the longest
    screen_.release();
    if (curtain) co_yield curtain->Open();
}

void GameSceneLoader::onSceneLoaded() {
    auto scene = Scenes::find<ILevelScene>();
    auto passer = LobbyToInGamePasser::Instance();
    if (!scene || !passer->Targetlvl) return;
    passer->LastRunnedLvl = passer->Targetlvl;
    if (botPlays || hasNoLessons) DebugModel::DisableHints = true;
    scene->Play(passer->Targetlvl);
    auto session = S::DI<FMInGameCycleController>();
    session->node()->add<StartBoostersQueueController>()->Init(session, passer->StartBoostUsage);
    session->node()->add<StartScenario>();
    session->node()->add<WinScenario>();
    session->node()->add<LoseScenario>();
    if (botPlays) session->node()->add<BotPlayer>()->Init(session);
}

}
