/*
 * Plays an animation once on track 0 of a skeleton. start() listens for its completion and leave()
 * stops listening; a completed play goes on to end(), while a stop or a disable doesn't.
 */
#include "ui/spare/SpineAnimatableBehaviour.h"

namespace game {

DESCRIBE(SpineAnimatableBehaviour) { d.base<AbstractAnimatableBehaviour>(); }

bool SpineAnimatableBehaviour::start(const std::string& name) {
    node()->setActive(true);
    if (!skeleton_) skeleton_ = node()->inChildren<Skeletal>(Inactive::Include);
    // The node was just activated, but an inactive parent still keeps it from playing.
    if (!skeleton_ || !skeleton_->has(name) || !node()->isActiveInTree()) return false;
    // Removes the listener of an earlier start, so that a restart isn't heard twice.
    leave();
    isRunning_ = true;
    animationName_ = name;
    skeleton_->set(0, name, false);
    skeleton_->completed().add({this, &SpineAnimatableBehaviour::onCompleted});
    return true;
}

void SpineAnimatableBehaviour::stopAnimation(const std::string&) {
    leave();
    if (skeleton_) skeleton_->setEmpty(0, 0);
}

void SpineAnimatableBehaviour::onDisable() { leave(); }

void SpineAnimatableBehaviour::leave() {
    if (skeleton_) skeleton_->completed().remove({this, &SpineAnimatableBehaviour::onCompleted});
    isRunning_ = false;
}

void SpineAnimatableBehaviour::onCompleted(const TrackEntry& entry) {
    if (entry.name != animationName_) return;
    // Comes before end(), so that a start made from within it wouldn't be undone here.
    leave();
    end();
}

}
