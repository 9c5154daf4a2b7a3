#pragma once

#include "core/game.h"

namespace game {

// Is told when somebody has finished a talk in bubbles, and lets them go back to their own life.
class IConversationActorManager {
public:
    virtual ~IConversationActorManager() = default;
    virtual void onEndBarkConversation(const std::string& actorName) = 0;
};

}
