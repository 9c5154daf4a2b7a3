/*
 * Lays an image over the whole parent of the popups and lets TransitionCommand drive its opacity.
 * The image belongs to the command and goes away with it.
 */
#include "dialogue/sequencer/SequencerCommandFade.h"

#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/ui/UiRect.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(SequencerCommandFade) { d.base<TransitionCommand>(); }

void SequencerCommandFade::play(const Value&) {
    auto popups = D::i<IPopupParentProvider>();
    auto parent = popups ? popups->popupParent() : nullptr;
    if (!parent) return complain("screen is null.");
    auto node = SceneNode::create("Fader", parent);
    auto area = node->add<UiRect>();
    area->setAnchorMin({0, 0});
    area->setAnchorMax({1, 1});
    area->setSizeDelta({0, 0});
    fader_ = node->add<Image>();
    fader_->colour = Colour::parse(getParameter(2, "#000000")).value_or(Colour(0, 0, 0));
    // Comes last, because begin() calls show() at once and that needs the image.
    begin(getParameterAsFloat(1));
}

void SequencerCommandFade::show(float share) {
    // For "in" the share 0.25 gives an alpha of 0.75; any other word fades out and gives 0.25.
    bool isIn = Text::lower(getParameter(0)) == "in";
    if (fader_) fader_->colour = fader_->colour.withAlpha(isIn ? 1 - share : share);
}

void SequencerCommandFade::onDestroy() {
    // The base goes first: it may still call show(1), which works on the image that is destroyed
    // next.
    TransitionCommand::onDestroy();
    if (fader_) destroy(fader_->node());
}

}
