// A request that tells when it has been processed.
#pragma once

#include "core/spare/IRequest.h"

namespace game {

class BaseRequest : public virtual IRequest {
public:
    Event<IRequest*>& hasBeenProcessedEventHandler() override { return hasBeenProcessed_; }
    void onProcessed() override { hasBeenProcessed_.raise(this); }

private:
    Event<IRequest*> hasBeenProcessed_;
};

}
