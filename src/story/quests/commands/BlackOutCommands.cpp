/*
 * Two commands that darken the screen and clear it again, each ending through stop() when its
 * animation reports back. Whatever can't be made or isn't known also leads to stop(), so that the
 * conversation isn't held up. A circle played forward stays in activeBlackOut_ until a reverse run
 * removes it, while the rectangle makes its own blackout for each command.
 */
#include "story/quests/commands/BlackOutCommands.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "lobby/world/objects/IsoFieldController.h"
#include "story/quests/commands/RectangleBlackOutCreator.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(SequencerCommandCircleBlackOut) { d.base<ExtendedSequencerCommand>(); }
DESCRIBE(SequencerCommandRectangleBlackOut) { d.base<ExtendedSequencerCommand>(); }

namespace {

// Below all popups.
Ref<CircleBlackOutController> makeCircle() {
    auto popups = D::i<IPopupParentProvider>();
    auto parent = popups ? popups->popupParent() : nullptr;
    auto blueprint = Assets::load<SceneNode>("story/CircleBlackOut");
    if (!blueprint) DebugConsole::log("failed to load blackout blueprint", LogType::Error);
    if (!parent || !blueprint) return {};
    auto node = instantiate(blueprint, parent);
    node->toFirst();
    return node->get<CircleBlackOutController>();
}

}

void SequencerCommandCircleBlackOut::play(const Value&) {
    // The second parameter may name an object on the field for the circle to centre on; if it is
    // empty or not found, the target is null.
    auto field = getParameter(1).empty() ? nullptr : S::di<IsoFieldController>();
    auto object = field ? field->getIsoFieldObjectByName(getParameter(1)) : nullptr;
    auto target = object ? object->focusTransform() : nullptr;
    if (getParameterAsBool(0)) {
        // A circle left from before goes first, or it would stay on the screen with nothing
        // pointing to it.
        if (activeBlackOut_) destroy(activeBlackOut_->node());
        activeBlackOut_ = makeCircle();
        if (!activeBlackOut_) return stop();
        activeBlackOut_->playForward({this, [this] { stop(); }}, target);
    } else if (activeBlackOut_) {
        activeBlackOut_->playReverse({this, &SequencerCommandCircleBlackOut::onOpened}, target);
    } else {
        // Nothing is dark, so there is nothing to open.
        stop();
    }
}

void SequencerCommandCircleBlackOut::onOpened() {
    if (activeBlackOut_) destroy(activeBlackOut_->node());
    activeBlackOut_ = nullptr;
    stop();
}

// When darkening is cut short the circle stays, for a later opening to remove; an opening cut
// short removes it at once.
void SequencerCommandCircleBlackOut::forceComplete() { getParameterAsBool(0) ? stop() : onOpened(); }

void SequencerCommandRectangleBlackOut::play(const Value&) {
    std::string mode = getParameter(0, "FullCycle");
    bool isKnown = mode == "FullCycle" || mode == "Forward" || mode == "Reverse";
    // Made only for a known mode, so a misspelt one leaves nothing on the screen.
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
    // Forward is meant to leave the screen dark, so its blackout stays; the other modes end with a
    // clear screen.
    if (getParameter(0, "FullCycle") != "Forward" && blackOut_) destroy(blackOut_->node());
    stop();
}

}
