/*
 * Runs the two blackout directions of a cut-scene, which end with stop() once their animation
 * reports back, or at once when there is nothing to animate. The circle is shared between commands
 * through a static reference: one command closes it and leaves it on the screen, a later one
 * reverses and then destroys it. The rectangle is asked for from its creator by the command that
 * plays it.
 */
#include "quests/commands/BlackOutCommands.h"

#include "core/registry/SceneComponentProvider.h"
#include "goods/views/FlyingRewardDestination.h"
#include "lobby/objects/IsoFieldController.h"
#include "quests/commands/BelowPopups.h"
#include "quests/commands/RectangleBlackOutCreator.h"

namespace game {

DESCRIBE(SequencerCommandCircleBlackOut) { d.base<ExtendedSequencerCommand>(); }
DESCRIBE(SequencerCommandRectangleBlackOut) { d.base<ExtendedSequencerCommand>(); }

void SequencerCommandCircleBlackOut::play(const Value&) {
    auto field = getParameter(1).empty() ? nullptr : S::di<IsoFieldController>();
    auto object = field ? field->getIsoFieldObjectByName(getParameter(1)) : nullptr;
    auto target = object ? object->focusTransform() : nullptr;
    // Closing runs as a steplet because it may have to wait for rewards. Opening needs a circle
    // left by an earlier command and ends at once without one.
    if (getParameterAsBool(0)) {
        closing_ = startSteplet(close(target));
    } else if (activeBlackOut_) {
        activeBlackOut_->playReverse({this, &SequencerCommandCircleBlackOut::onOpened}, target);
    } else {
        stop();
    }
}

Steplet SequencerCommandCircleBlackOut::close(Ref<SceneNode> target) {
    while (FlyingRewardDestination::isAnyExpecting()) co_yield nullptr;
    // The reference is overwritten below, so a circle still there would stay on the screen with
    // nothing left to remove it.
    if (activeBlackOut_) destroy(activeBlackOut_->node());
    auto circle = makeBelowPopups("story/CircleBlackOut", "failed to load blackout blueprint");
    activeBlackOut_ = circle ? circle->get<CircleBlackOutController>() : nullptr;
    if (activeBlackOut_)
        activeBlackOut_->playForward({this, [this] { stop(); }}, target);
    else
        stop();
}

void SequencerCommandCircleBlackOut::onOpened() {
    if (activeBlackOut_) destroy(activeBlackOut_->node());
    // The reference is static and outlives this command, so it is cleared for the next one.
    activeBlackOut_ = nullptr;
    stop();
}

void SequencerCommandCircleBlackOut::forceComplete() {
    // Halted first, or a closing that still waits for rewards could put up its circle after the
    // command has ended.
    stopSteplet(closing_);
    getParameterAsBool(0) ? stop() : onOpened();
}

void SequencerCommandRectangleBlackOut::play(const Value&) {
    std::string mode = getParameter(0, "FullCycle");
    bool isKnown = mode == "FullCycle" || mode == "Forward" || mode == "Reverse";
    if (isKnown) blackOut_ = RectangleBlackOutCreator::createBlackOut();
    if (!isKnown || !blackOut_) return stop();
    Action<> done{this, [this] { stop(); }};
    if (mode == "Forward")
        blackOut_->playForward(done);
    else if (mode == "Reverse")
        blackOut_->playReverse(done);
    else if (getParameterAsBool(1))
        blackOut_->playReverse(done, getParameterAsFloat(2));
    else
        blackOut_->playFullCycle(done);
}

void SequencerCommandRectangleBlackOut::forceComplete() {
    // The rectangle of "Forward" has to stay until a later "Reverse", so it is kept in that mode
    // and removed in the others.
    if (getParameter(0, "FullCycle") != "Forward" && blackOut_) destroy(blackOut_->node());
    stop();
}

}
