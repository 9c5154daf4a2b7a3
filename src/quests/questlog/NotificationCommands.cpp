/*
 * Lets conversation sequences show and hide the quest cards. Both commands hand their wish to the
 * panel and stop at once, so the sequence doesn't wait for the cards.
 */
#include "quests/questlog/NotificationCommands.h"

#include "core/registry/SceneComponentProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "quests/questlog/QuestNotificationPanel.h"

namespace game {

DESCRIBE(SequencerCommandShowQuestNotification) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandHideQuestNotification) { d.base<ExtendedSequencerCommand>(); }

void SequencerCommandShowQuestNotification::play(const Value&) {
    std::string side = getParameter(0);
    auto panel = S::di<QuestNotificationPanel>();
    // The first parameter is the side, the rest are quests. Adding the bool skips one entry, or
    // none in an empty list, where begin() + 1 would be out of range.
    std::vector<std::string> quests(parameters().begin() + !parameters().empty(), parameters().end());
    if (panel && !quests.empty() && (side == "left" || side == "right"))
        DialogueManager::isConversationActive() ? panel->showAfterTalk(quests, side == "right")
                                                : panel->showNotification(quests, side == "right");
    stop();
}

void SequencerCommandHideQuestNotification::hide(float delay) {
    // The panel gets the delay to keep; fast forward passes 0 instead.
    if (auto panel = S::di<QuestNotificationPanel>()) panel->requestHide(delay);
    stop();
}

}
