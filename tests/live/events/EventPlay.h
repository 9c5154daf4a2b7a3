// The whole game on the island at some time, with a player who has won 24 levels.
#pragma once

#include "app/scenes/SceneLoaderManager.h"
#include "core/acts/Act.h"
#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/scene/Scenes.h"
#include "goods/claims/PlayerWallet.h"
#include "live/events/collect/CollectSinglePlayerEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "tests/support/IslandPlayer.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"

namespace game {

// Starts the whole game in a given data folder at a given time and gives tests short ways to play
// the collect event and to gather the windows that come. The constructor brings the game to a
// quiet island; after that, time passes only through the engine, which the helpers drive in small
// steps. Game state is reached through global managers, so the helpers act on the game that is
// running. Times must have the form "2027-02-03 12:00", as the parsed result is used without a
// check.
inline DateTime at(const char* time) { return *parseDateTime(time, "yyyy-MM-dd HH:mm"); }

class EventPlay {
public:
    // The levels are won and the clock is set before the first scene loads, so the events see the
    // right player and time from the beginning. A null for the levels leaves the player of the
    // folder as he is. Waiting for the managers takes at most 60 * 0.5 = 30 seconds.
    EventPlay(const std::filesystem::path& folder, const char* time, const char* won = "24")
        : engine(options(folder)) {
        DebugModel::disableHints = true;
        if (won) Act::of({"won", won})->begin();
        DateTimeProvider::setNow(at(time));
        Scenes::load("Preloader");
        auto isReady = [] {
            return D::i<SinglePlayerEventManager>() &&
                   D::i<AbstractGEManager>()->getLevelManager()->getUserLevel() > 1;
        };
        for (int i = 0; i < 60 && !isReady(); ++i) engine.seconds(0.5);
        for (int i = 0; i < 30; ++i) listen(0.1); // somebody begins to talk
        breakOffTalk();
        visit();
    }
    static Options options(const std::filesystem::path& folder) {
        Options options = TestGame::withContent();
        options.data = folder;
        return options;
    }
    // Only raises the event for a loaded scene, so its listeners act as on a new visit while the
    // scene itself stays.
    void visit() { // the lobby is opened once more
        SceneLoaderManager::instance()->sceneLoaded.raise();
        engine.seconds(0.5);
    }
    void listen(double seconds) {
        engine.seconds(seconds);
        // A talk is ended only while no window is open or on its way.
        if (!PopupManager::instance()->isPopupOpenedOrOpening()) IslandPlayer::endTalk();
    }
    // The windows that come in so many seconds, by their names. Each is closed.
    std::vector<std::string> windows(int seconds) {
        std::vector<std::string> names;
        // Half-second steps: 12 seconds make 24 looks. Closing each window makes room for the next
        // one.
        for (int i = 0; i < seconds * 2; ++i) {
            listen(0.5);
            auto popup = PopupManager::instance()->activePopup();
            if (!popup) continue;
            names.push_back(popup->node()->name);
            PopupManager::instance()->closeActivePopup();
        }
        return names;
    }
    static Ref<BaseSinglePlayerEvent> event(const char* name) {
        return D::i<SinglePlayerEventManager>()->getEventByName(name);
    }
    static Ref<CollectSinglePlayerEvent> stall() { return event("collect").as<CollectSinglePlayerEvent>(); }
    void bring(int amount) const {
        for (auto& element : stall()->collectedData()) stall()->temporaryCollectedData[element.view] = amount;
        stall()->collectLevel();
    }
    // Until so many are done; gives the gold that they paid.
    int fillOrders(int count) const {
        int gold = 0;
        for (int i = 0; i < 100 && stall()->levelsProgress() < count; ++i) {
            while (stall()->activateNewOrder() >= 0) {
            }
            // Goes through a copy, as converting may change the list that is being read.
            for (auto& element : std::vector(stall()->collectedData()))
                stall()->convertCollectedTargets(element.view, stall()->missing(element.view));
            gold += stall()->completeOrder(0);
        }
        return gold;
    }
    static int gold() { return PlayerWallet::of("gold")->value(); }

    TestGame engine;
};

}
