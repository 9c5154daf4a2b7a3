// Takes requests and works them off one after the other.
#pragma once

#include "core/steplets/IRequest.h"

namespace game {

class IRequestQueue {
public:
    virtual ~IRequestQueue() = default;
    virtual void addRequest(std::shared_ptr<IRequest> request) = 0;
};

}
