// The queue of what the lobby does by itself: popups, rewards, lessons, camera moves. It runs one item at a time, once the
// start of the lobby is over and nothing has happened for a moment. S::di finds it:
//
//   S::di<LobbyIdleScenario>()->addIdle([] { … });
//
// Of several items that want to run, the one whose turn is first does, and of those the first in the queue. One that is
// destroyed while it runs is over.
#pragma once

#include "core/registry/Service.h"
#include "lobby/scenarios/AbstractScenarioItem.h"
#include "lobby/scenarios/SimpleScenarioItem.h"

namespace game {

class LobbyIdleScenario : public Scriptlet {
public:
    // The game's parameter "popups".
    enum class PopupMode { allPopups, somePopups, noPopups };

    // Windows that nobody asked for come to players who have got to the first of these levels: one from each level to the next,
    // and two once they are at the second. The others wait for the next visit.
    static constexpr int firstLevelWithUnasked = 4, firstLevelWithTwo = 20;
    static int mostUnaskedPopups(int userLevel) {
        return userLevel < firstLevelWithUnasked ? 0 : userLevel < firstLevelWithTwo ? 1 : 2;
    }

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
    bool opensUnasked();

    const Service<IScenarioItem>& running() const { return running_; } // empty: none

    // From now on no window that nobody asked for comes in this visit.
    static void keepQuiet();

    // In the mode somePopups one popup may come again, after a shorter time.
    void setSomePopupsModeSettings();

    void onCreate() override;
    void onEnable() override;
    void onDisable() override { queue_.clear(); }
    static void describe(Describe<LobbyIdleScenario>&);

private:
    void updatePopupMode();
    void onSceneLoadStart();
    Steplet work();
    static bool isBusy();
    Steplet waitForQuiet() const;
    Service<IScenarioItem> next();
    bool checkCondition(IScenarioItem& item);
    int& unaskedPopups(); // of this visit

    std::vector<Service<IScenarioItem>> queue_;
    Service<IScenarioItem> running_;
    PopupMode popupMode_{};
    bool runPopupScenario_ = true; // in the mode somePopups
    int unaskedPopups_ = 0;        // without a passer
    int minIdleTime_ = 30;         // seconds, likewise
};

// The island's queue is the same one.
using IsoLobbyIdleScenario = LobbyIdleScenario;

}
