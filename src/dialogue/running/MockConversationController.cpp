/*
 * Ends a conversation without a line: open() puts the view back and keeps the handler, close()
 * calls it.
 */
#include "dialogue/running/MockConversationController.h"

#include "dialogue/running/ConversationView.h"

namespace game {

Ref<ConversationView> MockConversationController::conversationView() const { return {}; }

void MockConversationController::open(std::shared_ptr<parlivo::ConversationModel>, Ref<ConversationView> view,
                                      bool, Action<> endConversationHandler, bool delayStart) {
    if (view) view->close();
    endConversationHandler_ = std::move(endConversationHandler);
    isActive_ = true;
    if (!delayStart) close(false);
}

// The flag falls before the handler runs, so a second close, even from inside it, calls nothing.
void MockConversationController::close(bool silent) {
    if (std::exchange(isActive_, false) && !silent) endConversationHandler_();
}

}
