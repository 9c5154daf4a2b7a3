/*
 * Creates the controller for each kind of conversation: the plain one is returned unopened, the
 * bark one has already begun.
 */
#include "dialogue/running/ConversationControllerFactory.h"

#include "dialogue/running/BarkConversationController.h"

namespace game {

DESCRIBE(ConversationControllerFactory) { d.base<Scriptlet>(); }

std::shared_ptr<IConversationController> ConversationControllerFactory::createConversationController() {
    return std::make_shared<ConversationController>();
}

std::shared_ptr<IBarkConversationController> ConversationControllerFactory::createBarkConversationController(
    BarkConversationStart start) {
    auto controller = std::make_shared<FMBarkConversationController>();
    // begin runs before the caller has the pointer, so the caller must check whether the talk is
    // still active.
    controller->begin(std::move(start));
    return controller;
}

}
