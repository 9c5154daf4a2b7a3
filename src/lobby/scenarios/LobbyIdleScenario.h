// The queue of what the lobby does by itself: popups, rewards, lessons, camera moves. It runs one item at a time, once the
// start of the lobby is over and nothing has happened for a moment. S::di finds it:
//
//   S::di<LobbyIdleScenario>()->addIdle([] { … });
//
// Of several items that want to run, the one whose turn is first does, and of those the first in the queue. One that is
// destroyed while it runs is over. How many windows come, and when, says Visit. Who comes back after a while finds the lobby
// opened anew, once what goes on in it has ended.
#pragma once

#include "core/registry/Service.h"
#include "lobby/scenarios/AbstractScenarioItem.h"
#include "lobby/scenarios/SimpleScenarioItem.h"

namespace game {

class LobbyIdleScenario : public Scriptlet {
public:
    // The game's parameter "popups".
    enum class PopupMode { allPopups, somePopups, noPopups };

    float timeoutBeforeIdle = 0.5f; // seconds of quiet before each item
    // There from the beginning. What isn't listed, but stands on or below its node, comes after them.
    std::vector<Ref<AbstractScenarioItem>> scenarioItems;

    // One of high priority comes before all that were added, but after those of the scene.
    void addIdle(Service<IScenarioItem> item, bool isHighPriority = false);
    void addIdle(Action<> action, bool isHighPriority = false);
    template<std::invocable<Action<>> Code> void addIdle(Code action, bool isHighPriority = false) {
        addIdle(std::make_shared<AsyncScenarioItem>(Action<Action<>>(std::move(action))), isHighPriority);
    }
    void addHighPriorityScenario(Service<IScenarioItem> item); // before all others

    // Whether windows that nobody asked for come to this player at all. If not, what they would tell of goes on without them.
    bool opensUnasked() const;

    const Service<IScenarioItem>& running() const { return running_; } // empty: none

    // In the mode somePopups one popup may come again, after a shorter time.
    void setSomePopupsModeSettings();

    void onCreate() override;
    void onEnable() override;
    void onDisable() override { queue_.clear(); }
    static void describe(Describe<LobbyIdleScenario>&);

private:
    void updatePopupMode();
    void onSceneLoadStart();
    void onReturned();
    static void reopen();
    Steplet work();
    static Steplet waitForNews();
    static bool isBusy();
    Steplet waitForQuiet() const;
    Service<IScenarioItem> next();
    bool checkCondition(IScenarioItem& item);

    std::vector<Service<IScenarioItem>> queue_;
    Service<IScenarioItem> running_;
    bool isAnyWaiting_ = false; // of what is due, at the last look
    bool isStale_ = false;      // the player has been away
    PopupMode popupMode_{};
    bool runPopupScenario_ = true; // in the mode somePopups
    int minIdleTime_ = 30;         // seconds, likewise
};

// The island's queue is the same one.
using IsoLobbyIdleScenario = LobbyIdleScenario;

}
