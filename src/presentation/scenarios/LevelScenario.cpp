#include "presentation/scenarios/LevelScenario.h"

#include "core/eventbus/GameEventManager.h"
#include "core/eventbus/GameEventNames.h"
#include "core/registry/ComponentProvider.h"
#include "level/session/IGameSceneLoader.h"
#include "level/session/LobbyToInGamePasser.h"
#include "models/catalogue/SeasonModel.h"
#include "presentation/popups/PlayerWallet.h"

namespace game {

DESCRIBE(LevelScenario) { d.base<BaseInGameStateObserverElement>(); }

bool LevelScenario::isMainSeason() const {
    auto episode = inGameCycleController->currentLvl()->episode();
    return episode && episode->season() && episode->season()->isMain();
}

std::shared_ptr<GameEventsArgs> LevelScenario::levelArgs() const {
    using Names = WinScenarioEvents::Win::Args;
    auto level = inGameCycleController->currentLvl();
    auto episode = level->episode();
    auto args = std::make_shared<GameEventsArgs>();
    args->setArg(Names::lvlTitle, level->title());
    args->setArg(Names::episodeName, episode ? episode->name() : "");
    args->setArg(Names::currentScore, inGameCycleController->currentScore());
    args->setArg(Names::difficulty, level->inGame()->difficultLevel());
    args->setArg(Names::isMainSeason, isMainSeason());
    if (auto stars = PlayerWallet::of(PlayerWallet::starResource))
        args->setArg(Names::questStars, stars->value());
    if (auto passer = LobbyToInGamePasser::instance()) args->setArg("DoNotTrack", passer->doNotCompleteLevel);
    return args;
}

void LevelScenario::notify(const char* event, std::shared_ptr<GameEventsArgs> args) {
    if (auto events = D::i<GameEventManager>()) events->notify(event, std::move(args));
}

void LevelScenario::open(const std::string& name, Action<Ref<Popup>> opened, Action<Ref<Popup>> closed) {
    auto popups = D::i<IPopupManager>();
    if (!popups) return closed(nullptr);
    popups->openPopup(name, {.opened = std::move(opened), .closed = closed, .aborted = {this, [closed] {
                                                                                            closed(nullptr);
                                                                                        }}});
}

void LevelScenario::play(const std::shared_ptr<LvlModel>& level) {
    auto scenes = D::i<IGameSceneLoader>();
    if (!scenes || !level || !scenes->loadLevel(level, false)) goToLobby();
}

void LevelScenario::goToLobby() {
    if (auto scenes = D::i<IGameSceneLoader>()) scenes->loadLobby();
}

}
