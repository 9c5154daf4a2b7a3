// Describes a game event: its name on the bus, the name to show, and its arguments.
#pragma once

#include "core/eventbus/GameEventsArgs.h"

namespace game {

struct BaseGameEvent {
    std::string eventId;
    std::string eventName;
    std::shared_ptr<GameEventsArgs> gameEventArgs = {};
};

}
