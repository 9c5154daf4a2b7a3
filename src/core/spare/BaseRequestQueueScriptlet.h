// A request queue for a service that is a component of another scene node.
#pragma once

#include "core/spare/BaseRequestQueue.h"
#include "engine/scene/SceneNode.h"

namespace game {

class BaseRequestQueueScriptlet : public Scriptlet, public virtual IRequestQueue {
public:
    Ref<SceneNode> iServiceSceneNode;

    void addRequest(std::shared_ptr<IRequest> request) override;

    static void describe(Describe<BaseRequestQueueScriptlet>& d);

private:
    Ref<IService> service_;
    std::optional<BaseRequestQueue> queue_;
};

}
