#include "quests/triggers/NotScriptletConversationTrigger.h"

#include "core/registry/SceneComponentProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "quests/triggers/ConversationQueue.h"

namespace game {

// It waits for its turn; until then the quest may have gone on.
void NotScriptletConversationTrigger::tryStart() {
    auto queue = S::di<ConversationQueue>();
    if (fired_ || !queue || !checkCondition()) return;
    fired_ = true;
    queue->add({this, [this] {
                    if (checkCondition()) startConversation();
                }});
}

void NotScriptletConversationTrigger::startConversation() {
    if (skipIfNoValidEntries && !DialogueManager::conversationHasValidEntry(conversation)) return;
    DialogueManager::startConversation(conversation);
}

}
