/*
 * Reaches the running conversation's parts through the ParlivoController. The instance or its
 * conversation may be absent, and the result is then null, so callers must check it.
 */
#include "story/dialogue/running/DialogueManager.h"

namespace game {

std::shared_ptr<IConversationController> DialogueManager::conversationController() {
    return instance() ? instance()->conversationController() : nullptr;
}

std::shared_ptr<ConversationState> DialogueManager::currentConversationState() {
    auto controller = conversationController();
    return controller ? controller->state() : nullptr;
}

Ref<ConversationView> DialogueManager::conversationView() {
    auto controller = conversationController();
    return controller ? controller->conversationView() : Ref<ConversationView>();
}

}
