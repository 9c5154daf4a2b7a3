/*
 * Ties a component to its node, switches it on and off, and passes its routines on to the world.
 * The checks here come first: a component that is off, ending or on a blueprint must not reach the
 * world's lists or its routines. Listeners are tied to the component through tokens that it owns.
 */
#include "engine/scene/Scriptlet.h"

#include "engine/base/Log.h"
#include "engine/scene/World.h"

namespace engine {

Ref<SceneNode> Scriptlet::node() const {
    if (!node_) throw AbsentObject("the component was destroyed");
    return node_;
}

bool Scriptlet::isActive() const { return enabled_ && node_ && node_->isActiveInTree(); }

void Scriptlet::setEnabled(bool enabled) {
    if (enabled_ == enabled) return;
    enabled_ = enabled;
    if (slot_ < 0) return; // on a blueprint
    if (enabled)
        World::current().enable(*this);
    else
        World::current().disable(*this);
}

StartedSteplet Scriptlet::startSteplet(Steplet routine) { return start(std::move(routine), {}, false); }
StartedSteplet Scriptlet::startSteplet(Steplet routine, LifeRef<Object> life) {
    return start(std::move(routine), std::move(life), true);
}

StartedSteplet Scriptlet::start(Steplet routine, LifeRef<Object> life, bool hasLife) {
    if (!node_ || !node_->isActiveInTree() || node_->isEnding_ || isEnding_) {
        Log::error("a routine can't run on the inactive " + (node_ ? node_->name : type_->name()));
        // A refused routine is stopped but still returned, so the caller gets a handle either way.
        routine.stop();
    } else if (routine && !routine.isStarted()) {
        World::current().routines.start(*this, routine, std::move(life), hasLife);
    }
    return {std::move(routine)};
}

void Scriptlet::stopSteplet(const Steplet& routine) { World::current().routines.stop(routine); }
void Scriptlet::stopAllSteplets() { World::current().routines.stopAll(*this); }

std::weak_ptr<const void> Scriptlet::listening() {
    auto& end = isEnabling_ ? whileOn_ : whileThere_;
    // Only the ownership counts, not the char: the weak pointer expires once the component drops
    // the token.
    if (!end) end = std::make_shared<char>();
    return end;
}

DESCRIBE(Scriptlet) { d.field("enabled", &Scriptlet::isEnabled, &Scriptlet::setEnabled); }

}
