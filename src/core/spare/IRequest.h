// A piece of work for an IService.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

class IRequest {
public:
    virtual ~IRequest() = default;
    virtual Event<IRequest*>& hasBeenProcessedEventHandler() = 0;
    virtual void onProcessed() = 0; // for the service to call when it has finished the request
};

}
