#include "quests/triggers/NotScriptletConversationTrigger.h"

#include "core/registry/SceneComponentProvider.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/running/DialogueManager.h"
#include "quests/triggers/ConversationQueue.h"

namespace game {

namespace {

bool beginsWithLine(const std::string& title) {
    auto talk = DialogueDatabaseController::instance()->masterDatabase()->getConversation(title);
    auto start = talk ? talk->getDialogueEntry(parlivo::DialogueEntry::startId) : nullptr;
    return start && std::ranges::all_of(start->outgoingLinks, [&](auto& link) {
               auto entry = talk->getDialogueEntry(link.destinationDialogueID);
               return entry && !entry->subtitleText().empty();
           });
}

}

// It waits for its turn; until then the quest may have gone on.
void NotScriptletConversationTrigger::tryStart() {
    auto queue = S::di<ConversationQueue>();
    if (fired_ || !queue || !checkCondition()) return;
    fired_ = true;
    queue->add({this,
                [this] {
                    if (checkCondition()) startConversation();
                }},
               beginsWithLine(conversation));
}

void NotScriptletConversationTrigger::startConversation() {
    if (skipIfNoValidEntries && !DialogueManager::conversationHasValidEntry(conversation)) return;
    DialogueManager::startConversation(conversation);
}

}
