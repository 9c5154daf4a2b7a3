/*
 * Completes the next levels without playing them. Each round takes the last available level,
 * applies its completion and one star to the wallet, and then tells the listeners of the win. The
 * screen and the lobby stay locked through all the rounds. After them the play button is updated
 * and a lobby is reloaded, and the act ends when no scene is loading any more.
 */
#include "app/scenes/SceneLoaderManager.h"
#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/ports/ILobbyCycleController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/sync/WaitForSyncOperation.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "goods/claims/PlayerWallet.h"
#include "level/Events.h"
#include "level/session/LobbyToInGamePasser.h"
#include "lobby/ports/IPlayButton.h"
#include "models/catalogue/EpisodeModel.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "tools/acts/JourneyAct.h"
#include "ui/popups/IPopupManager.h"

namespace game {

namespace {

// As if they had been played: each brings its star, and whoever counts wins hears of it.
class WinAct : public JourneyAct {
public:
    WinAct() : JourneyAct("win", "the next so many levels count as won, each with its star") {
        takes("levels", levels_);
    }
    static void describe(Describe<WinAct>&);

protected:
    void check() override {
        if (levels_ < 1) throw Error(text() + ": there is nothing to win");
    }
    Steplet go() override {
        Lock screen = D::i<IUILocker>()->lockGui(false);
        Lock lobby = ILobbyCycleController::holdLobby(); // no talk begins, with whose end all would wait
        auto levels = RuxaLevelManager::instance();
        LobbyToInGamePasser::instance()->doNotCompleteLevel = false;
        for (int won = 0; won < levels_; won++) {
            // Asked for anew in each round, as the changes of the round before have to count. With
            // 5 asked for and 3 left, the fourth round finds none and stops, and the steps after
            // the loop still run.
            auto level = levels->getLastAvailableLevel();
            if (!level) {
                DebugConsole::log("All levels are won.");
                break;
            }
            auto changes = RuxaLevelManager::createCompletionModifications(level);
            std::ranges::copy(PlayerWallet::of(PlayerWallet::starResource)->createModificationByValue(1),
                              std::back_inserter(changes));
            // Level and star go in together, and before the news, so that a listener who looks at
            // the wallet finds them there.
            PlayerWallet::apply(changes);
            LevelWon news{{.lvlTitle = level->title(),
                           .episodeName = level->episode()->name(),
                           .difficulty = 1,
                           .isMainSeason = true}};
            news.isFirstLevelComplete = true;
            notify(news);
            co_yield nullptr;
        }
        if (auto button = S::di<IPlayButton>()) button->updateLevel();
        // Both locks are let go by hand before the reload; otherwise they would last until the
        // coroutine ends, past the wait for loading.
        screen = {};
        lobby = {};
        // Elsewhere nothing is reloaded, and the new progress is only stored and announced.
        if (SceneLoaderManager::activeSceneType() == SceneType::Lobby)
            SceneLoaderManager::instance()->reloadScene(std::make_shared<WaitForSyncOperation>());
        while (SceneLoaderManager::instance()->isLoading()) co_yield nullptr;
    }

private:
    int levels_ = 0;
};

DESCRIBE(WinAct) { d.base<JourneyAct>().creates<Act>(); }

}

}
