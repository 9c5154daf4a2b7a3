/*
 * Turns changes of quest states into steps of the lobby. onQuestStateChanged() queues teachLooks()
 * as an idle action when a quest is abandoned, and showQuestLog() ahead of the waiting
 * conversations when the last quest of a day is ready for that. The queues come from the scene,
 * and where one is absent its step is left out.
 */
#include "quests/questlog/DayController.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "dialogue/Events.h"
#include "dialogue/database/QuestModel.h"
#include "engine/scene/Time.h"
#include "lobby/scenarios/LobbyIdleScenario.h"
#include "lobby/select/SelectUIChangeTutorial.h"
#include "quests/triggers/ConversationQueue.h"
#include "quests/triggers/LobbyStory.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(DayController) {
    d.base<Scriptlet>();
    d.field("questPopup", &DayController::questPopup).tag("names", "popups");
}

void DayController::onCreate() { subscribe<QuestStateChanged>({this, &DayController::onQuestStateChanged}); }

// Once something stands that has several.
void DayController::teachLooks() {
    // Asked when the idle action runs, not when the quest changed, since the lobby may look
    // different by then.
    auto lesson = S::di<SelectUIChangeTutorial>();
    if (lesson && lesson->canBeShown()) lesson->startTutorial();
}

// The next day waits for its end.
bool DayController::isLastOfDay(const std::string& questName) {
    auto manager = D::i<AbstractGEManager>();
    auto quest = manager ? manager->getModelManager()->getModel<QuestModel>(questName) : nullptr;
    // An unknown quest, or a missing manager, counts as not the last, so the list stays closed.
    return quest && LobbyStory::isLastOfDay(*quest);
}

void DayController::onQuestStateChanged(const QuestStateChanged& event) {
    auto queue = S::di<LobbyIdleScenario>();
    auto answers = S::di<ConversationQueue>();
    if (event.questState == QuestState::Abandoned && queue)
        queue->addIdle(Action<>(&DayController::teachLooks));
    // The lookup of the quest comes last in the condition, so it is made only for this state and
    // with a queue at hand.
    if (event.questState == QuestState::ReadyToBeAbandoned && answers && isLastOfDay(event.questName))
        answers->addFirst({this, [this] { startSteplet(showQuestLog()); }});
}

// What other devices have done is known first, but the player doesn't wait for it for long.
Steplet DayController::showQuestLog() {
    constexpr double longestWait = 2; // seconds
    double until = Time::real() + longestWait;
    // Input stays locked while the sync runs, at most about 2 s of real time. The lock is given
    // back before the popup opens, so it never covers the list.
    Lock screen = D::i<IUILocker>()->lockGui();
    while (Player::data()->isServerSyncInProgress() && Time::real() < until) co_yield nullptr;
    screen.release();
    D::i<IPopupManager>()->openPopup(questPopup);
}

}
