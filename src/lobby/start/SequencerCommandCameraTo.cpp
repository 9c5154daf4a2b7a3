/*
 * Moves the island's camera for a conversation to a named object, a spawned show, a fixed wide
 * view, or back. play chooses place and zoom, and glide asks the camera until it accepts the move,
 * whose end calls stop. The static before_ is shared by all these commands and keeps the view from
 * before a sequencer's first move, which "back" returns to.
 */
#include "lobby/start/SequencerCommandCameraTo.h"

#include "core/registry/SceneComponentProvider.h"
#include "dialogue/sequencer/Sequencer.h"
#include "engine/scene/Time.h"
#include "lobby/anim/OneShotAnim.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

DESCRIBE(SequencerCommandCameraTo) { d.base<ExtendedSequencerCommand>(); }

void SequencerCommandCameraTo::play(const Value&) {
    camera_ = S::di<CameraController>();
    auto field = S::di<IsoFieldController>();
    if (!camera_ || !field) return stop();
    View now{sequencer_, camera_->targetOrCurrentPosition(), camera_->targetOrCurrentZoomPercent()};
    if (getParameter(0) == "back") {
        // A view kept for another sequencer belongs to another conversation, so there is nothing
        // to go back to.
        if (before_.sequencer != sequencer_) return stop();
        startSteplet(glide(before_.place, {before_.zoom, true}, Vec2()));
        return;
    }
    if (getParameter(0) == "islands") {
        if (before_.sequencer != sequencer_) before_ = now;
        startSteplet(glide(middleOfIslands, {.value = islandsZoom, .isWide = true}, Vec2()));
        return;
    }
    auto object = field->getIsoFieldObjectByName(getParameter(0));
    // A show is spawned only when no object bears the name.
    auto show = object ? nullptr : OneShotAnim::spawned(getParameter(0));
    auto target = object ? object->focusTransform() : show ? show->focusTransform() : nullptr;
    if (!target) return stop();
    // Later moves of the same sequencer must not overwrite the first view. This also has to come
    // before the zoom is chosen, which reads before_.zoom.
    if (before_.sequencer != sequencer_) before_ = now;
    std::string distance = getParameter(1);
    bool isNear = distance == "near" || distance == "close";
    // Smaller numbers are nearer. Without a distance, a start at 60 with a default of 40 gives 40,
    // and a start at 25 stays at 25.
    float zoom = isNear              ? distance == "near" ? nearZoom : closeZoom
                 : distance == "far" ? farZoom
                                     : std::min(before_.zoom, camera_->defaultZoom);
    Vec2 place = target->position().xy();
    if (distance.empty() && getParameter(2).empty() && isWellSeen(place, zoom)) return stop();
    startSteplet(glide(place, {zoom, true}, isNear ? std::optional(Vec2()) : std::nullopt));
}

// As after a build, at which people then talk: the view needn't swing.
bool SequencerCommandCameraTo::isWellSeen(Vec2 place, float zoom) const {
    constexpr float most = 0.6f, near = 10; // of the way to the edges; percent
    if (camera_->isBusy() || std::abs(camera_->targetOrCurrentZoomPercent() - zoom) > near) return false;
    Bounds seen = camera_->viewBox();
    Vec2 way = place - seen.centre().xy();
    // In a view 20 wide, the place may be less than 20 / 2 * 0.6 = 6 from the centre sideways.
    return std::abs(way.x) < seen.size().x / 2 * most && std::abs(way.y) < seen.size().y / 2 * most;
}

Steplet SequencerCommandCameraTo::glide(Vec2 place, CameraZoom zoom, std::optional<Vec2> offset) {
    while (camera_ &&
           !camera_->tryFocusAndZoomSmooth(
               place, zoom, {.offset = offset, .onFocused = {this, &SequencerCommandCameraTo::stop}}))
        co_yield nullptr; // another move ends first
    if (!camera_) stop(); // the island was left
    // forceComplete can finish only a move that has begun, so a command hurried while it was still
    // waiting is completed here, once the camera has accepted.
    if (camera_ && (isForceCompleting_ || getParameter(2) == "now")) camera_->completeMove();
}

// The lock is kept in a member, so that the hold outlasts this call.
void SequencerCommandCameraTo::makeFastForward() { hurry_ = Time::hold(4); }

void SequencerCommandCameraTo::forceComplete() {
    if (camera_ && camera_->isFocusing()) camera_->completeMove();
}

}
