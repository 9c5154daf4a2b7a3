/*
 * Decides a level by a draw and sends the events that a played one would, so that their listeners
 * go on working without a board. The session is announced first, then the result, and the lobby is
 * loaded last.
 */
#include "tools/runs/weeks/LevelByChance.h"

#include "core/eventbus/GameEvents.h"
#include "goods/claims/PlayerWallet.h"
#include "level/Events.h"
#include "level/session/IGameSceneLoader.h"
#include "level/session/LobbyToInGamePasser.h"
#include "lobby/scenarios/Visit.h"
#include "models/catalogue/RuxaLevelManager.h"

namespace game {

void LevelByChance::play(Random& chance) {
    constexpr int wonOfTen = 7;
    auto scenes = D::i<IGameSceneLoader>();
    auto level = scenes->nextLevel();
    LobbyToInGamePasser::instance()->reset();
    Visit::instance()->begin();
    notify(SessionStarted{});
    LevelEvent facts;
    facts.lvlTitle = level ? level->title() : "";
    facts.isMainSeason = true;
    // Draws 0 to 6 win, 7 to 9 lose. Without a next level nothing is drawn, and it counts as lost
    // with an empty title.
    if (level && chance.range(0, 10) < wonOfTen) {
        // Applied before the news, so that whoever hears LevelWon finds the player's data already
        // changed.
        PlayerWallet::apply(RuxaLevelManager::createCompletionModifications(level));
        LevelWon news;
        static_cast<LevelEvent&>(news) = facts;
        notify(news);
    } else {
        LevelLost news;
        static_cast<LevelEvent&>(news) = facts;
        notify(news);
    }
    scenes->loadLobby();
}

}
