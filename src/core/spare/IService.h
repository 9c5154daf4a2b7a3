// Handles one request at a time; a BaseRequestQueue keeps the others waiting.
#pragma once

#include "core/spare/IRequest.h"

namespace game {

class IService {
public:
    virtual ~IService() = default;
    virtual Event<>& idleEventHandler() = 0; // raised after each request, once isBusy() is false again
    virtual bool isBusy() const = 0;
    virtual void proccessRequest(std::shared_ptr<IRequest> request) = 0;
};

}
