/*
 * Holds the event of a request and raises it with the request itself once it is processed.
 */
#pragma once

#include "core/steplets/IRequest.h"

namespace game {

class BaseRequest : public virtual IRequest {
public:
    Event<IRequest*>& HasBeenProcessedEventHandler() override { return hasBeenProcessed_; }
    void OnProcessed() override { hasBeenProcessed_.raise(this); }

private:
    Event<IRequest*> hasBeenProcessed_;
};

}
