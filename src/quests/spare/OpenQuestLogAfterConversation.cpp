/*
 * Waits for the end of one named conversation, then clicks the button of the quest log on the
 * player's behalf. In between, a steplet polls the state of NewQuestGrid once a frame, so a scene
 * without that grid gets an error in the log and no click.
 */
#include "quests/spare/OpenQuestLogAfterConversation.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/scene/Time.h"
#include "quests/questlog/QuestPopupButton.h"
#include "quests/spare/NewQuestGrid.h"

namespace game {

DESCRIBE(OpenQuestLogAfterConversation) {
    d.base<Scriptlet>();
    d.field("conversationName", &OpenQuestLogAfterConversation::conversationName);
}

void OpenQuestLogAfterConversation::onEnable() {
    listen(DialogueManager::instance()->conversationEndedEvent,
           {this, &OpenQuestLogAfterConversation::onConversationEnded});
}

void OpenQuestLogAfterConversation::onConversationEnded(std::shared_ptr<IConversationController>) {
    if (DialogueManager::instance()->lastConversationStarted() == conversationName)
        startSteplet(openQuestLog());
}

Steplet OpenQuestLogAfterConversation::openQuestLog() {
    using State = NewQuestGrid::QuestGridState;
    auto grid = S::di<NewQuestGrid>();
    if (!grid) {
        DebugConsole::log("cant find NewQuestGrid", LogType::Error);
        co_return;
    }
    double until = Time::real() + longestWait;
    // Both loops share one deadline: if the grid leaves Hidden after 2 seconds, 3 are left for the
    // second loop. The grid is tested again at each poll, as it may be gone by then.
    auto is = [&](State state) { return grid && grid->gridState() == state && Time::real() < until; };
    while (is(State::Hidden)) co_yield nullptr;
    while (is(State::Waiting) || is(State::Showing)) co_yield nullptr;
    if (auto button = S::di<QuestPopupButton>())
        button->click();
    else
        DebugConsole::log("cant find QuestPopupButton", LogType::Error);
}

}
