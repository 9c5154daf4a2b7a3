#include "app/GameSceneLoader.h"

#include "app/BotPlayer.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/settings/SceneManagerExtended.h"
#include "core/settings/ScenesContainer.h"
#include "engine/base/Text.h"
#include "models/catalogue/Match3LevelManager.h"
#include "presentation/popups/ChoicePopup.h"
#include "presentation/scenarios/LevelScenario.h"
#include "presentation/scenarios/PlayerWallet.h"

namespace game {

namespace {

std::shared_ptr<Match3LevelManager> levels() {
    auto manager = D::I<AbstractGEManager>();
    return manager ? std::dynamic_pointer_cast<Match3LevelManager>(manager->getLevelManager()) : nullptr;
}

void loadScene(SceneType type) {
    if (auto* scene = ScenesContainer::Instance()->GetSceneDescription(type))
        SceneManagerExtended::LoadScene(scene->Name());
}

}

DESCRIBE(GameSceneLoader) {
    d.base<Scriptlet>();
    d.field("LevelResourcePopup", &GameSceneLoader::LevelResourcePopup);
}

void GameSceneLoader::onCreate() {
    ComponentProvider::RegisterComponent<IGameSceneLoader>(this);
    Scenes::loaded.add({this, &GameSceneLoader::onSceneLoaded});
}

std::shared_ptr<LvlModel> GameSceneLoader::NextLevel() const {
    auto manager = levels();
    return manager ? manager->GetLastAvailableLevel() : nullptr;
}

void GameSceneLoader::LoadLobby() { loadScene(SceneType::Lobby); }

bool GameSceneLoader::LoadLevel(std::shared_ptr<LvlModel> lvl, bool showPopups) {
    if (!lvl || screen_) return false;
    if (!botPlays && !PlayerWallet::HasLife()) {
        auto popups = D::I<IPopupManager>();
        if (!showPopups || !popups) return false;
        popups->OpenPopup(LevelResourcePopup, {.opened = ChoicePopup::Texts({PlayerWallet::NextLifeIn()})});
        return true;
    }
    target_ = std::move(lvl);
    if (auto locker = D::I<IUILocker>()) screen_ = locker->LockGui();
    levels()->LoadInGame(target_, {this, &GameSceneLoader::onBoard});
    return true;
}

void GameSceneLoader::onBoard() {
    screen_.release();
    if (target_->InGame()) return loadScene(SceneType::InGame);
    DebugConsole::Log("inGameModel loading error", LogType::Warning);
    LoadLobby();
}

void GameSceneLoader::onSceneLoaded(const std::string&) {
    auto scene = Scenes::find<ILevelScene>();
    if (!scene || !target_) return;
    scene->Play(std::exchange(target_, nullptr));
    auto session = S::DI<FMInGameCycleController>();
    session->node()->add<LevelScenario>()->Init(session);
    if (botPlays) session->node()->add<BotPlayer>()->Init(session);
}

}
