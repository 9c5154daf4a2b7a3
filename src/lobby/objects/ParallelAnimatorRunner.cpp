#include "lobby/objects/ParallelAnimatorRunner.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

DESCRIBE(ParallelAnimatorRunner::ParallelAnimations) {
    d.field("isoObjectName", &ParallelAnimatorRunner::ParallelAnimations::isoObjectName);
    d.field("triggerName", &ParallelAnimatorRunner::ParallelAnimations::triggerName);
}
DESCRIBE(ParallelAnimatorRunner) {
    d.base<Scriptlet>();
    d.field("parallelAnimations", &ParallelAnimatorRunner::parallelAnimations);
    d.call("StartParallelAnimations", &ParallelAnimatorRunner::startParallelAnimations);
}

void ParallelAnimatorRunner::startParallelAnimations() {
    for (auto& [name, trigger] : parallelAnimations) {
        auto thing = S::di<IsoFieldController>()->getIsoFieldObjectByName(name).as<AbstractIsoStaticObject>();
        auto* state = thing ? thing->currentState() : nullptr;
        auto animator = state && state->view ? state->view->node()->get<Animator>() : nullptr;
        if (!animator) return;
        animator->setEnabled(true);
        animator->setTrigger(trigger);
    }
}

}
