/*
 * Turns the pointer's place into a goal on the ground and passes it to the agent on the same node,
 * while the animator changes between standing and running by the distance left.
 */
#include "dialogue/spare/NavigateOnMouseClick.h"

#include "engine/base/Log.h"
#include "engine/device/Input.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE_ENUM(NavigateOnMouseClick::MouseButtonType, Left, Right, Middle);

DESCRIBE(NavigateOnMouseClick) {
    d.base<Scriptlet>();
    d.field("idle", &NavigateOnMouseClick::idle);
    d.field("run", &NavigateOnMouseClick::run);
    d.field("mouseButton", &NavigateOnMouseClick::mouseButton);
}

std::optional<Vec3> NavigateOnMouseClick::groundPoint(const Ray& ray, float height) {
    // Solves for the height along the ray: from y 10 with a direction of -0.5 down to 0 gives 20.
    // A level ray gets -1, and a ground behind the origin comes out negative too; both mean no
    // point.
    float distance = ray.direction.y == 0 ? -1 : (height - ray.origin.y) / ray.direction.y;
    return distance < 0 ? std::optional<Vec3>() : ray.at(distance);
}

void NavigateOnMouseClick::onCreate() {
    agent_ = node()->get<INavigationAgent>();
    if (agent_) return;
    Log::warning("Parlivo: No NavMeshAgent found on " + node()->name + ". Disabling NavigateOnMouseClick.");
    // onFrame uses the agent without asking, so it must not run without one.
    setEnabled(false);
}

void NavigateOnMouseClick::onFrame() {
    constexpr float arrived = 0.5f;
    const std::string& state = agent_->remainingDistance() < arrived ? idle : run;
    auto animator = node()->get<Animator>();
    // Without the check for a transition, the fade would be started again in each frame until the
    // new state is reached.
    if (animator && !state.empty() && !animator->state().is(state) && !animator->inTransition())
        animator->crossFade(state, 0.2f);
    auto camera = Camera::main();
    if (!camera || !Input::button(int(mouseButton))) return;
    if (auto place = groundPoint(camera->ray(Input::pointer()), node()->position().y))
        agent_->setDestination(*place);
}

}
