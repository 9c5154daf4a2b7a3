// Feeds a service that handles one request at a time. A request goes straight to a free service and waits in line
// for a busy one, which gets the oldest each time it says that it is idle. Main thread only.
//
// The service must live as long as requests are added; the queue may end first.
#pragma once

#include "core/spare/IRequestQueue.h"
#include "core/spare/IService.h"

namespace game {

class BaseRequestQueue : public virtual IRequestQueue {
public:
    explicit BaseRequestQueue(IService& service);
    void addRequest(std::shared_ptr<IRequest> request) override;

private:
    IService& service_;
    using Waiting = std::deque<std::shared_ptr<IRequest>>;
    std::shared_ptr<Waiting> waiting_ = std::make_shared<Waiting>();
};

}
