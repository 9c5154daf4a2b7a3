/*
 * Puts a button on the figure's node once its skeleton has loaded; a click then clears what is
 * playing and starts the click animation on track 0.
 */
#include "ui/view/ClickableSpineAnimation.h"

#include "engine/base/Log.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiSkeleton.h"

namespace game {

DESCRIBE(ClickableSpineAnimation) {
    d.base<SpineAnimationRandomRunner>();
    d.field("clickAnimation", &ClickableSpineAnimation::clickAnimation);
    d.field("isVexelUI", &ClickableSpineAnimation::isVexelUI);
}

void ClickableSpineAnimation::onAssetLoaded() {
    SpineAnimationRandomRunner::onAssetLoaded();
    // Any other kind of skeleton gives null here and gets no button.
    auto figure = anim_.as<UiSkeleton>();
    if (!figure) return;
    // Without the flag the figure stays untouchable, and the log names its node.
    if (!isVexelUI) return Log::error("only a figure on a canvas can be touched", node()->name);
    auto button = figure->node()->add<Button>();
    button->sinks = false;
    button->colours.pressed = {};
    button->onClick.add({this, &ClickableSpineAnimation::onClick});
}

void ClickableSpineAnimation::onClick() {
    anim_->clear();
    anim_->set(0, clickAnimation.name, false);
}

}
