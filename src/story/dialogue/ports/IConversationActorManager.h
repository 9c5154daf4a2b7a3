#pragma once

#include "core/game.h"
#include "engine/base/Action.h"

namespace game {

// The people of the island, as far as talks in bubbles need them. False when nobody of that name is there.
class IConversationActorManager {
public:
    virtual ~IConversationActorManager() = default;

    virtual bool cancelAction(const std::string& actorName, Action<> onIdle) = 0;
    virtual bool resetActions(const std::string& actorName) = 0;
    // They may go back to their own life.
    virtual void onEndBarkConversation(const std::string& actorName) = 0;
};

}
