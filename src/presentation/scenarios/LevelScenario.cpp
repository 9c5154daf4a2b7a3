#include "presentation/scenarios/LevelScenario.h"

#include "core/eventbus/GameEventManager.h"
#include "core/eventbus/GameEventNames.h"
#include "core/registry/ComponentProvider.h"
#include "level/session/IGameSceneLoader.h"
#include "level/session/LobbyToInGamePasser.h"
#include "models/catalogue/SeasonModel.h"
#include "presentation/scenarios/PlayerWallet.h"

namespace game {

DESCRIBE(LevelScenario) { d.base<BaseInGameStateObserverElement>(); }

bool LevelScenario::isMainSeason() const {
    auto episode = inGameCycleController->CurrentLvl()->Episode();
    return episode && episode->Season() && episode->Season()->IsMain;
}

std::shared_ptr<GameEventsArgs> LevelScenario::levelArgs() const {
    using Names = WinScenarioEvents::Win::Args;
    auto level = inGameCycleController->CurrentLvl();
    auto episode = level->Episode();
    auto args = std::make_shared<GameEventsArgs>();
    args->SetArg(Names::lvlTitle, level->Title());
    args->SetArg(Names::episodeName, episode ? episode->Name() : "");
    args->SetArg(Names::currentScore, 0); // this game has none
    args->SetArg(Names::difficulty, level->InGame()->DifficultLevel());
    args->SetArg(Names::isMainSeason, isMainSeason());
    if (auto stars = PlayerWallet::Of(PlayerWallet::StarResource))
        args->SetArg(Names::questStars, stars->Value());
    if (auto passer = LobbyToInGamePasser::Instance()) args->SetArg("DoNotTrack", passer->DoNotCompleteLevel);
    return args;
}

void LevelScenario::notify(const char* event, std::shared_ptr<GameEventsArgs> args) {
    if (auto events = D::I<GameEventManager>()) events->Notify(event, std::move(args));
}

void LevelScenario::open(const std::string& name, Action<Ref<Popup>> opened, Action<Ref<Popup>> closed) {
    auto popups = D::I<IPopupManager>();
    if (!popups) return closed(nullptr);
    popups->OpenPopup(name, {.opened = std::move(opened), .closed = closed, .aborted = {this, [closed] {
                                                                                            closed(nullptr);
                                                                                        }}});
}

void LevelScenario::play(const std::shared_ptr<LvlModel>& level) {
    auto scenes = D::I<IGameSceneLoader>();
    if (!scenes || !level || !scenes->LoadLevel(level, false)) goToLobby();
}

void LevelScenario::goToLobby() {
    if (auto scenes = D::I<IGameSceneLoader>()) scenes->LoadLobby();
}

}
