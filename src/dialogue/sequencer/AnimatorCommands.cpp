/*
 * Lets a conversation drive animations. Each command finds its subject and looks for an Animator
 * or a skeleton there; without an Animator, the three that need one complain and go no further.
 * The float and the layer are blended: play() notes the start and calls begin(), and show() sets
 * the value for a given share. The other two start a steplet that waits for the motion and ends
 * the command with stop().
 */
#include "dialogue/sequencer/AnimatorCommands.h"

#include "core/log/DebugConsole.h"
#include "dialogue/lines/DialogueTime.h"
#include "engine/base/Maths.h"
#include "engine/base/Text.h"
#include "engine/motion/Skeletal.h"
#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(SequencerCommandAnimatorFloat) { d.base<TransitionCommand>(); }
DESCRIBE(SequencerCommandAnimatorLayer) { d.base<TransitionCommand>(); }
DESCRIBE(SequencerCommandAnimatorPlayWait) { d.base<TransitionCommand>(); }
DESCRIBE(SequencerCommandAnimation) { d.base<TransitionCommand>(); }

void SequencerCommandAnimatorFloat::play(const Value&) {
    auto subject = needSubject(2);
    if (!subject) return;
    animator_ = subject->inChildren<Animator>();
    if (!animator_) return complain("animator is null.");
    // Must be noted before begin(), as show() blends from it. From 1 to a wanted 3, a share of 0.5
    // sets 2.
    from_ = animator_->getFloat(getParameter(0));
    begin(getParameterAsFloat(3));
}

void SequencerCommandAnimatorFloat::show(float share) {
    if (animator_) animator_->setFloat(getParameter(0), lerp(from_, getParameterAsFloat(1, 1), share));
}

void SequencerCommandAnimatorLayer::play(const Value&) {
    auto subject = needSubject(2);
    if (!subject) return;
    animator_ = subject->inChildren<Animator>();
    if (!animator_) return complain("animator is null.");
    layer_ = getParameterAsInt(0, 1);
    // Layers count from 0, so with two of them only 0 and 1 pass; otherwise the command ends
    // before setWeight() is reached.
    if (layer_ < 0 || layer_ >= animator_->layerCount()) {
        DebugConsole::log(
            Text::format("Parlivo: Sequencer: AnimatorLayer(): layer index {0} is invalid.", layer_),
            LogType::Warning);
        return stop();
    }
    begin(getParameterAsFloat(3));
}

void SequencerCommandAnimatorLayer::show(float share) {
    float weight = getParameterAsFloat(1, 1);
    // The start is taken as the opposite of the target and not read from the Animator: for a
    // weight of 0 it is 1, and a share of 0.25 gives 0.75.
    if (animator_)
        animator_->setWeight(layer_, lerp(1 - weight, weight, share)); // a layer is on or off before
}

void SequencerCommandAnimatorPlayWait::play(const Value&) {
    auto subject = needSubject(1);
    if (!subject) return;
    auto animator = subject->inChildren<Animator>();
    if (!animator) return complain("animator is null.");
    float fade = getParameterAsFloat(2);
    int layer = getParameterAsInt(3, -1);
    fade > 0 ? animator->crossFade(getParameter(0), fade, layer) : animator->play(getParameter(0), layer);
    startSteplet(wait(animator, Animator::hash(getParameter(0))));
}

Steplet SequencerCommandAnimatorPlayWait::wait(Ref<Animator> animator, int state) {
    // Limits only the wait for the state to begin. If no layer enters it within that second, the
    // command ends instead of holding up the sequence.
    double latest = DialogueTime::time() + maxDurationToWaitForStateStart;
    while (animator && DialogueTime::time() < latest) {
        for (int layer = 0; layer < animator->layerCount(); ++layer) {
            if (animator->state(layer).hash != state) continue;
            // Waits for the state's whole length, then returns at once so that the stop() at the
            // end isn't called a second time.
            co_yield Seconds{animator->state(layer).length};
            stop();
            co_return;
        }
        // Hands control back between two looks; without it the loop would block until the time is
        // up.
        co_yield nullptr;
    }
    stop();
}

void SequencerCommandAnimation::play(const Value&) {
    if (auto subject = needSubject(1)) startSteplet(playAll(subject));
}

Steplet SequencerCommandAnimation::playAll(Ref<SceneNode> subject) {
    constexpr double overlap = 0.3, shortest = 0.1; // seconds
    for (size_t i = 0; i < parameters().size(); ++i) {
        // Looked up again for each move, because the subject may be gone after a wait.
        auto skeleton = subject ? subject->inChildren<Skeletal>() : Ref<Skeletal>();
        // Parameter 1 names the subject and is no move. Moves the skeleton doesn't have are
        // skipped, so the others still play.
        if (i == 1 || !skeleton || !skeleton->has(getParameter(i))) continue;
        skeleton->set(0, getParameter(i), false);
        // The next move starts a little before this one ends: 1.2 seconds wait 0.9. A move of 0.35
        // would leave 0.05 and waits 0.1 instead.
        co_yield Seconds{std::max(skeleton->current(0)->clip->length - overlap, shortest)};
    }
    stop();
}

}
