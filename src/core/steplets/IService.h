// Handles one request at a time; a BaseRequestQueue keeps the others waiting.
#pragma once

#include "core/steplets/IRequest.h"

namespace game {

class IService {
public:
    virtual ~IService() = default;
    virtual Event<>& IdleEventHandler() = 0; // raised after each request, once IsBusy() is false again
    virtual bool IsBusy() const = 0;
    virtual void ProccessRequest(std::shared_ptr<IRequest> request) = 0;
};

}
