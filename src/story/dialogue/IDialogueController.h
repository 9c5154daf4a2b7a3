// What the lobby asks of the conversations. As long as nobody is registered, nobody talks.
#pragma once

#include "engine/base/Event.h"

namespace game {

class IDialogueController {
public:
    virtual ~IDialogueController() = default;

    virtual bool isConversationActive() const = 0;

    Event<> conversationStarted;
};

}
