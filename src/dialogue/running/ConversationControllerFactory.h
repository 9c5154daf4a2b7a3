// Makes the controllers of conversations. It sits beside the ParlivoController.
#pragma once

#include "dialogue/running/IBarkConversationController.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class ConversationControllerFactory : public Scriptlet {
public:
    virtual std::shared_ptr<IConversationController> createConversationController();
    virtual std::shared_ptr<IBarkConversationController> createBarkConversationController(
        BarkConversationStart start);
    static void describe(Describe<ConversationControllerFactory>&);
};

}
