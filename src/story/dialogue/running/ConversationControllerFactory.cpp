/*
 * Makes a new ConversationController on each call, so that no two conversations share one, and
 * returns it as the interface.
 */
#include "story/dialogue/running/ConversationControllerFactory.h"

#include "story/dialogue/running/ConversationController.h"

namespace game {

DESCRIBE(ConversationControllerFactory) { d.base<Scriptlet>(); }

std::shared_ptr<IConversationController> ConversationControllerFactory::createConversationController() {
    return std::make_shared<ConversationController>();
}

}
