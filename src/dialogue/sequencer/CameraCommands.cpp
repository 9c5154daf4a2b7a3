/*
 * Blends the sequencer's camera from one pose to another, or swaps it for another camera. The
 * transitions work in two steps: play() finds the subject, takes the camera and notes both poses,
 * then show() sets a blend of them for a given share. The live one differs only in that its goal
 * is worked out anew on each show().
 */
#include "dialogue/sequencer/CameraCommands.h"

#include "core/log/DebugConsole.h"
#include "dialogue/sequencer/Sequencer.h"
#include "engine/base/Maths.h"

namespace game {

DESCRIBE(SequencerCommandCamera) { d.base<TransitionCommand>(); }
DESCRIBE(SequencerCommandLiveCamera) { d.base<SequencerCommandCamera>(); }
DESCRIBE(SequencerCommandZoom2D) { d.base<TransitionCommand>(); }
DESCRIBE(SequencerCommandSwitchCamera) { d.base<SequencerCommand>(); }

namespace {

SequencerCamera::Pose between(const SequencerCamera::Pose& from, const SequencerCamera::Pose& to,
                              float share) {
    return {lerp(from.position, to.position, share), slerp(from.rotation, to.rotation, share),
            lerp(from.size, to.size, share)};
}

}

void SequencerCommandCamera::play(const Value&) {
    subject_ = needSubject(1);
    if (!subject_) return;
    auto& camera = sequencer_->camera();
    // Taking comes before pose(), which reads the camera without a check for null.
    if (!camera.take()) return complain("camera is null.");
    from_ = camera.pose();
    auto goal = camera.poseOf(getParameter(0, "default"), subject_);
    if (!goal) return complain("angle '" + getParameter(0) + "' wasn't found.");
    to_ = *goal;
    begin(getParameterAsFloat(2));
}

void SequencerCommandCamera::show(float share) {
    if (!sequencer_) return;
    auto& camera = sequencer_->camera();
    // When the angle can't be found any more, the last goal stays.
    if (follows() && subject_) to_ = camera.poseOf(getParameter(0, "default"), subject_).value_or(to_);
    camera.setPose(between(from_, to_, share));
}

void SequencerCommandZoom2D::play(const Value&) {
    auto subject = needSubject(0);
    if (!subject) return;
    auto& camera = sequencer_->camera();
    if (!camera.take()) return complain("camera is null.");
    // Both start alike, so the rotation and the depth stay and only x, y and the size change;
    // without a second argument the size goes to 16.
    from_ = to_ = camera.pose();
    to_.position = {subject->position().x, subject->position().y, from_.position.z};
    to_.size = getParameterAsFloat(1, 16);
    begin(getParameterAsFloat(2));
}

void SequencerCommandZoom2D::show(float share) {
    if (sequencer_) sequencer_->camera().setPose(between(from_, to_, share));
}

void SequencerCommandSwitchCamera::play(const Value&) {
    // Over before the work is done: stop() only marks the command, and the sequencer destroys the
    // object later.
    stop();
    auto subject = getSubject(getParameter(0));
    auto camera = subject ? subject->get<Camera>() : nullptr;
    if (camera)
        sequencer_->camera().switchTo(camera);
    else
        DebugConsole::log("Parlivo: Sequencer: SwitchCamera(" + getParameter(0) + "): Camera not found.",
                          LogType::Warning);
}

}
