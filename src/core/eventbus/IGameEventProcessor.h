// Sees every game event before its observers do, and may take its time: the bus waits for the routine.
#pragma once

#include "core/eventbus/GameEventsArgs.h"
#include "engine/base/Steplet.h"

namespace game {

class IGameEventProcessor {
public:
    virtual ~IGameEventProcessor() = default;
    virtual Steplet processEvent(const std::string& eventId, std::shared_ptr<GameEventsArgs> args) = 0;
};

}
