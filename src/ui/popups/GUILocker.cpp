/*
 * Shows its node while at least one lock is held, fading if fadeTime is set.
 */
#include "ui/popups/GUILocker.h"

#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(GUILocker) {
    d.base<Scriptlet>();
    d.field("fadeTime", &GUILocker::fadeTime);
}

void GUILocker::onCreate() {
    holders_.changed.add({this, &GUILocker::follow});
    node()->setActive(false);
}

void GUILocker::follow(bool isLocked) {
    // The node must be active before fading in; fading out, it stays active until onFaded().
    if (isLocked) node()->setActive(true);
    if (fadeTime > 0) {
        Tween::cancelAll(node());
        Tween::alpha(node(), isLocked ? 1 : 0, fadeTime).realTime().onComplete({this, &GUILocker::onFaded});
    } else {
        onFaded();
    }
}

void GUILocker::onFaded() {
    if (!isShowed()) node()->setActive(false);
}

}
