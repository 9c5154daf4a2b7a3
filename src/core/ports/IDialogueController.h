// Whether people talk. As long as nobody is registered, nobody does.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

class IDialogueController {
public:
    virtual ~IDialogueController() = default;

    virtual bool isConversationActive() const = 0;

    Event<> conversationStarted, conversationEnded;
};

}
