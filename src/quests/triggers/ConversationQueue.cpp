/*
 * Decides on every frame whether the front entry of the queue may begin, and whether the signs of
 * the lobby must stay away. At most one entry begins per frame. It needs a lobby that is not busy,
 * a scene that has been visible for a while, and the end of the look at a finished quest.
 */
#include "quests/triggers/ConversationQueue.h"

#include "app/panel/UIPanelItemsController.h"
#include "app/scenes/SceneLoaderManager.h"
#include "core/eventbus/GameEvents.h"
#include "core/ports/ILobbyCycleController.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "dialogue/ui/screen/SceneDialogueUI.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(ConversationQueue) { d.base<Scriptlet>(); }

void ConversationQueue::onCreate() {
    DialogueManager::instance(); // the signs of the lobby listen to it
    subscribe<QuestStateChanged>({this, &ConversationQueue::onQuestStateChanged});
}

void ConversationQueue::onQuestStateChanged(const QuestStateChanged& event) {
    constexpr double lookingTime = 1.2; // seconds
    // If the quest ends at real time 10, the signs stay away and no entry begins before 11.2.
    if (event.questState == QuestState::FinalState) lookUntil_ = Time::real() + lookingTime;
}

// They would come for a moment between two conversations.
void ConversationQueue::keepSignsAway() {
    auto panel = D::i<UIPanelItemsController>();
    bool isLooking = Time::real() < lookUntil_; // then the story goes on
    if (waiting_.empty() && !DialogueManager::isConversationActive() && !isLooking)
        signs_.release();
    else if (panel && !signs_)
        signs_ = panel->keepAway();
}

// The last line is still on the screen, and another one follows it.
bool ConversationQueue::goesOn() const {
    auto screen = S::di<IDialogueUI>().as<SceneDialogueUI>();
    return screen && screen->isDisplayed() && !waiting_.empty() && waiting_.front().beginsWithLine;
}

void ConversationQueue::onFrame() {
    constexpr double quietTime = 0.4, firstLook = 1; // seconds
    keepSignsAway();
    auto scenes = SceneLoaderManager::instance();
    // Loading sets this anew on each frame, so the first second counts from its end.
    if (!seenSince_ || (scenes && scenes->isLoading())) seenSince_ = Time::real();
    auto lobby = S::di<ILobbyCycleController>();
    bool isBusy = lobby && lobby->isSomethingHappening();
    if (isBusy) quietSince_ = Time::now();
    // A line that follows on the same screen skips only the 0.4 seconds of quiet; a busy lobby and
    // both looks still hold it back.
    bool isQuiet = !isBusy && (Time::now() - quietSince_ >= quietTime || goesOn());
    if (waiting_.empty() || !isQuiet || Time::real() - *seenSince_ < firstLook || Time::real() < lookUntil_)
        return;
    // Taken out before the call, since what begins may itself put something at the front, and the
    // pop would then remove the wrong entry.
    Action<> begin = waiting_.front().begin;
    waiting_.pop_front();
    begin();
}

}
