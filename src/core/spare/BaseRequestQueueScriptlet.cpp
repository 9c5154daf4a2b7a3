/*
 * Forwards requests to a BaseRequestQueue that is built at the first request, when the service is
 * looked up on its node. The queue keeps a reference to that service.
 */
#include "core/spare/BaseRequestQueueScriptlet.h"

namespace game {

DESCRIBE(BaseRequestQueueScriptlet) {
    d.base<Scriptlet>().implements<IRequestQueue>();
    d.field("iServiceSceneNode", &BaseRequestQueueScriptlet::iServiceSceneNode);
}

void BaseRequestQueueScriptlet::addRequest(std::shared_ptr<IRequest> request) {
    if (!service_) {
        service_ = iServiceSceneNode->get<IService>();
        queue_.emplace(*service_);
    }
    queue_->addRequest(std::move(request));
}

}
