// A piece of work for an IService.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

class IRequest {
public:
    virtual ~IRequest() = default;
    virtual Event<IRequest*>& HasBeenProcessedEventHandler() = 0;
    virtual void OnProcessed() = 0; // for the service to call when it has finished the request
};

}
