/*
 * Turns the share that is shown into a shift and swaps only its own last shift for the new one, so
 * a position given to the node by others is kept.
 */
#include "dialogue/ui/screen/SlideDialogueTween.h"

namespace game {

DESCRIBE(SlideDialogueTween) {
    d.base<AlphaDialogueTween>();
    d.field("way", &SlideDialogueTween::way);
    d.field("curve", &SlideDialogueTween::curve);
}

bool SlideDialogueTween::canShow() {
    if (!AlphaDialogueTween::canShow()) panelTarget = node()->add<CanvasGroup>();
    return true;
}

void SlideDialogueTween::onCreate() {
    if (!isPlaying()) show(share_);
}

void SlideDialogueTween::show(float share) {
    share_ = share;
    // With a way of 400 along x and a linear curve, a share of 0.25 leaves a shift of 300, and 1
    // leaves none.
    Vec3 shift = way * (1 - curve(share));
    node()->setLocalPosition(node()->localPosition() - shift_ + shift);
    shift_ = shift;
}

}
