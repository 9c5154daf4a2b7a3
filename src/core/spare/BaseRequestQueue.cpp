/*
 * Hands requests to the service directly or from a line, moved on by the service's idle event.
 */
#include "core/spare/BaseRequestQueue.h"

namespace game {

BaseRequestQueue::BaseRequestQueue(IService& service) : service_(service) {
    // The handler stays with the service after the queue ends, so it holds the line only weakly
    // and then does nothing.
    service.idleEventHandler().add([&service, queue = std::weak_ptr(waiting_)] {
        auto waiting = queue.lock();
        if (!waiting || waiting->empty() || service.isBusy()) return;
        auto request = std::move(waiting->front());
        // Taken out before processing, because a service that finishes within the call may raise
        // idle again and must find the next request in front.
        waiting->pop_front();
        service.proccessRequest(std::move(request));
    });
}

void BaseRequestQueue::addRequest(std::shared_ptr<IRequest> request) {
    if (waiting_->empty() && !service_.isBusy())
        service_.proccessRequest(std::move(request));
    else
        waiting_->push_back(std::move(request));
}

}
