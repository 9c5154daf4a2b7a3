// Takes requests and works them off one after the other.
#pragma once

#include "core/spare/IRequest.h"

namespace game {

class IRequestQueue {
public:
    virtual ~IRequestQueue() = default;
    virtual void addRequest(std::shared_ptr<IRequest> request) = 0;
};

}
