/*
 * Completes the building site above an animator, either by a timed call set up on entering the
 * state or on leaving it.
 */
#include "lobby/spare/BuildingObjectStateMachineBehaviour.h"

#include "engine/motion/Tween.h"
#include "lobby/objects/IsoStaticBuildingObject.h"

namespace game {

DESCRIBE(BuildingObjectStateMachineBehaviour) {
    d.base<StateHook>();
    d.field("compeatingTime", &BuildingObjectStateMachineBehaviour::completingTime);
}

void BuildingObjectStateMachineBehaviour::onEnter(Animator& animator, const StateInfo&, int) {
    auto site = animator.node()->inParents<IsoStaticBuildingObject>();
    // At -1 no call is set up and onExit alone completes the site; 0 already counts as a time.
    if (site && completingTime >= 0)
        Tween::call(site->node(), double(completingTime), {site, &IsoStaticBuildingObject::doComplete});
}

// After a time of its own the site is gone already.
void BuildingObjectStateMachineBehaviour::onExit(Animator& animator, const StateInfo&, int) {
    if (auto site = animator.node()->inParents<IsoStaticBuildingObject>()) site->doComplete();
}

}
