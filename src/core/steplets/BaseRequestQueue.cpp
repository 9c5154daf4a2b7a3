/*
 * Passes a request straight to an idle service, or keeps it until the service's idle event asks
 * for the next.
 */
#include "core/steplets/BaseRequestQueue.h"

namespace game {

BaseRequestQueue::BaseRequestQueue(IService& service) : service_(service) {
    // The handler may outlive the queue, so it holds the waiting list only weakly.
    service.IdleEventHandler().add([&service, queue = std::weak_ptr(waiting_)] {
        auto waiting = queue.lock();
        if (!waiting || waiting->empty() || service.IsBusy()) return;
        auto request = std::move(waiting->front());
        // Removed before the service gets it, since that call may raise the idle event again.
        waiting->pop_front();
        service.ProccessRequest(std::move(request));
    });
}

void BaseRequestQueue::AddRequest(std::shared_ptr<IRequest> request) {
    if (waiting_->empty() && !service_.IsBusy())
        service_.ProccessRequest(std::move(request));
    else
        waiting_->push_back(std::move(request));
}

}
