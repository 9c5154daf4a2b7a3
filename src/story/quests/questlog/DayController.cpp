/*
 * Puts the quest popup into the idle queue of the lobby when a quest becomes ready to be
 * abandoned.
 */
#include "story/quests/questlog/DayController.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "lobby/flow/scenarios/LobbyIdleScenario.h"
#include "story/dialogue/Events.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(DayController) {
    d.base<Scriptlet>();
    d.field("questPopup", &DayController::questPopup);
}

void DayController::onCreate() { subscribe<QuestStateChanged>({this, &DayController::onQuestStateChanged}); }

void DayController::onQuestStateChanged(const QuestStateChanged& event) {
    auto queue = S::di<LobbyIdleScenario>();
    // The exchange comes last, so another state or a missing queue does not use up the one
    // showing.
    if (event.questState != QuestState::ReadyToBeAbandoned || !queue || std::exchange(wasShown_, true))
        return;
    // The name of the popup is copied, so the action does not lean on this object while it waits
    // in the queue.
    Action<Action<>> open = [popup = questPopup](const Action<>& done) {
        // Closing and aborting both call done; without that the queue would not learn that this
        // item is over.
        D::i<IPopupManager>()->openPopup(popup,
                                         {.closed = [done] { done(); }, .aborted = [done] { done(); }});
    };
    queue->addHighPriorityScenario(std::make_shared<AsyncScenarioItem>(open));
}

}
