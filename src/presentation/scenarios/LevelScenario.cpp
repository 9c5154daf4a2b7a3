/*
 * Gives the scenarios a common way to describe the level, open popups and leave. The facts come
 * from the current level, wallet and lobby passer; open makes sure that a popup which fails still
 * leads on to the next step, and play falls back to the lobby.
 */
#include "presentation/scenarios/LevelScenario.h"

#include "core/registry/ComponentProvider.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/IGameSceneLoader.h"
#include "level/session/LobbyToInGamePasser.h"
#include "models/catalogue/SeasonModel.h"

namespace game {

DESCRIBE(LevelScenario) { d.base<BaseInGameStateObserverElement>(); }

// A level without an episode or season isn't of the main season.
bool LevelScenario::isMainSeason() const {
    auto episode = inGameCycleController->currentLvl()->episode();
    return episode && episode->season() && episode->season()->isMain();
}

bool LevelScenario::isTrial() {
    auto passer = LobbyToInGamePasser::instance();
    return passer && passer->isEditor;
}

LevelEvent LevelScenario::levelFacts() const {
    auto level = inGameCycleController->currentLvl();
    auto episode = level->episode();
    LevelEvent event{.lvlTitle = level->title(),
                     .episodeName = episode ? episode->name() : "",
                     .difficulty = level->inGame()->difficultLevel(),
                     .isMainSeason = isMainSeason()};
    // Without a star wallet or a passer the event keeps its defaults.
    if (auto stars = PlayerWallet::of(PlayerWallet::starResource)) event.questStars = stars->value();
    if (auto passer = LobbyToInGamePasser::instance()) event.doNotTrack = passer->doNotCompleteLevel;
    return event;
}

void LevelScenario::open(const std::string& name, Action<Ref<Popup>> opened, Action<Ref<Popup>> closed) {
    auto popups = D::i<IPopupManager>();
    // Here the callback runs before open returns, so callers must have their state ready
    // beforehand.
    if (!popups) return closed(nullptr);
    auto aborted = [this, closed] {
        if (inGameCycleController) closed(nullptr); // else another scene came in between
    };
    popups->openPopup(name, {.opened = std::move(opened), .closed = closed, .aborted = {this, aborted}});
}

void LevelScenario::play(const std::shared_ptr<LvlModel>& level) {
    auto scenes = D::i<IGameSceneLoader>();
    // A missing loader, a missing level and a refused load all end in the lobby.
    if (!scenes || !level || !scenes->loadLevel(level, false)) goToLobby();
}

void LevelScenario::goToLobby() {
    if (auto scenes = D::i<IGameSceneLoader>()) scenes->loadLobby();
}

}
