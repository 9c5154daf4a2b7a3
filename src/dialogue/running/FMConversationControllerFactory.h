// That of this game: some scenes have conversations of their own.
#pragma once

#include "dialogue/running/ConversationControllerFactory.h"

namespace game {

class FMConversationControllerFactory : public ConversationControllerFactory {
public:
    std::shared_ptr<IConversationController> createConversationController() override;
    static void describe(Describe<FMConversationControllerFactory>&);
};

}
