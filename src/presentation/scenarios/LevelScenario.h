// What the scenarios of a level share: its events, its popups, and the ways out.
#pragma once

#include "core/eventbus/GameEvents.h"
#include "level/session/BaseInGameStateObserverElement.h"
#include "presentation/Events.h"
#include "ui/popups/IPopupManager.h"

namespace game {

class LevelScenario : public BaseInGameStateObserverElement {
public:
    static void describe(Describe<LevelScenario>&);

protected:
    bool isMainSeason() const;
    static bool isTrial(); // somebody tries out what he draws
    // Title, difficulty, episode and season of the level, and the player's stars.
    LevelEvent levelFacts() const;

    // A popup that can't open counts as one that was closed: `closed` then gets none.
    void open(const std::string& name, Action<Ref<Popup>> opened, Action<Ref<Popup>> closed);
    // Without a life for it the way leads to the lobby, where the player sees when the next one comes.
    static void play(const std::shared_ptr<LvlModel>& level);
    static void goToLobby();
};

}
