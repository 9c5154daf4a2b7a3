// The game as it ships, on the island, at that time. The next one on the same folder is a restart.
#pragma once

#include "app/scenes/SceneLoaderManager.h"
#include "core/acts/Act.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/assets/ReadAhead.h"
#include "engine/scene/Scenes.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/Block.h"
#include "level/board/InGameGrid.h"
#include "live/darkmode/DarkModeController.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "lobby/scenarios/Visit.h"
#include "tests/support/IslandPlayer.h"
#include "tests/support/QuietShop.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"

namespace game {

// All red blocks of the level on the screen; how many there were.
inline int burstRedBlocks() {
    int burst = 0;
    for (auto& position :
         S::di<AbstractInGameCycleController>()->grid()->currentSector().allCellPositionList()) {
        auto block = position->block();
        if (!block || block->blockModel->view != "redBlock") continue;
        block->destroyEventHandler.raise(block, false);
        ++burst;
    }
    return burst;
}

inline DateTime at(const char* time) { return *parseDateTime(time, "yyyy-MM-dd HH:mm"); }

class EventPlay {
public:
    EventPlay(const std::filesystem::path& folder, const char* time, int wonLevels = 24,
              bool hasOffers = false, const std::string& server = "")
        : engine(options(folder, !server.empty())) {
        ReadAhead::wantsPixels = false; // nobody looks
        CustomBuildSettings::instance()->releaseServers.serverUrl = server;
        Act::of({"won", std::to_string(wonLevels)})->begin();
        DateTimeProvider::reset(); // the same correction as before wouldn't be stored again
        DateTimeProvider::setNow(at(time));
        Scenes::load("Preloader");
        for (int i = 0; i < 60 && !D::i<SinglePlayerEventManager>(); ++i) engine.seconds(0.5);
        leaveParcelsAlone();
        if (!hasOffers) leaveOffersAlone();
        if (auto sky = D::i<DarkModeController>()) // its lesson would hold up all else
            sky->setTutorialShowedValue(sky->lobbyTutorialRef.shortName, true);
        for (int i = 0; i < 30; ++i) listen(0.1); // somebody begins to talk
        breakOffTalk();
        visit();
    }
    void visit() { // the lobby is opened once more
        SceneLoaderManager::instance()->sceneLoaded.raise();
        engine.seconds(0.5);
        forgetTalk();
    }
    // Lets time pass, and people say what they have to say.
    void listen(double seconds) {
        engine.seconds(seconds);
        if (!PopupManager::instance()->isPopupOpenedOrOpening()) IslandPlayer::endTalk();
        forgetTalk();
    }
    // The windows that come in so many seconds, by their names. Each is closed.
    std::vector<std::string> windows(int seconds) {
        std::vector<std::string> names;
        for (int i = 0; i < seconds * 2; ++i) {
            listen(0.5);
            auto popup = PopupManager::instance()->activePopup();
            if (!popup) continue;
            names.push_back(popup->node()->name);
            PopupManager::instance()->closeActivePopup();
        }
        return names;
    }
    template<class T = BaseSinglePlayerEvent> static Ref<T> event(const char* name) {
        return D::i<SinglePlayerEventManager>()->getEventByName(name).template as<T>();
    }

    TestGame engine;

private:
    // After a talk of the story the island would keep quiet for the rest of the visit.
    static void forgetTalk() { Visit::instance()->keepQuiet(false); }
    static Options options(const std::filesystem::path& folder, bool isOnline) {
        Options options = TestGame::withContent();
        options.network = isOnline;
        options.data = folder;
        return options;
    }
};

}
