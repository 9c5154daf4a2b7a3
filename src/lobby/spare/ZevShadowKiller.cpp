/*
 * Compares the first clip the animator reports with a list on each frame, and fades the shadow out
 * or back to the opacity it had at creation.
 */
#include "lobby/spare/ZevShadowKiller.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(ZevShadowKiller) {
    d.base<Scriptlet>();
    d.field("clipsDisablingShadow", &ZevShadowKiller::clipsDisablingShadow);
    d.field("shadow", &ZevShadowKiller::shadow);
    d.field("zevAnimator", &ZevShadowKiller::zevAnimator);
    d.field("transitionTime", &ZevShadowKiller::transitionTime);
}

void ZevShadowKiller::onCreate() { finalAlpha_ = shadow->tint().a; }

void ZevShadowKiller::onFrame() {
    auto clips = zevAnimator->clips();
    if (clips.empty()) return;
    bool isHidden = std::ranges::find(clipsDisablingShadow, clips[0]) != clipsDisablingShadow.end();
    // The exchange stores the new answer and yields the old one, so a fade starts on a change only
    // and isn't restarted on each frame.
    if (std::exchange(isShadowHidden_, isHidden) != isHidden)
        Tween::alpha(shadow->node(), isHidden ? 0 : finalAlpha_, transitionTime);
}

}
