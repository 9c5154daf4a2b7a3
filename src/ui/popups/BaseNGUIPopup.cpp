/*
 * Moves a popup in and out with tweens as its state changes, and keeps it off the screen while it
 * is covered. The first appearance is prepared in onCreate, held still, and let go a few frames
 * after onShow; later ones start directly in onResume. Without a tween the end of a movement is
 * handled at once.
 */
#include "ui/popups/BaseNGUIPopup.h"

#include "core/registry/SceneManagerExtended.h"
#include "core/steplets/WaitForFrames.h"
#include "engine/scene/SceneNode.h"
#include "ui/sound/AudioManager.h"

namespace game {

namespace {

constexpr int firstAppearPauseInFrames = 3;
// Added to the home position: a popup at (0, 100, 0) waits at (0, -4900, 0).
constexpr Vec3 toOffScreen{0, -5000, 0};

}

DESCRIBE(BaseNGUIPopup) {
    d.base<Popup>();
    d.field("tweenController", &BaseNGUIPopup::tweenController);
    d.field("tweenTarget", &BaseNGUIPopup::tweenTarget);
    d.field("playShowSound", &BaseNGUIPopup::playShowSound);
    d.field("playHideSound", &BaseNGUIPopup::playHideSound);
}

// The callback runs in either case, so callers can put into it what must happen after the
// movement, such as destroying the node.
void BaseNGUIPopup::runAnim(const Ref<CustomTweener>& anim, Action<> callback) {
    if (anim)
        anim->tweenAnother(tweenTarget, std::move(callback));
    else
        callback();
}

void BaseNGUIPopup::onCreate() {
    // Remembered before anything moves the node, since onPause and onResume both reckon from it.
    home_ = node()->localPosition();
    if (!tweenTarget) tweenTarget = node()->childCount() ? node()->child(0) : Ref<SceneNode>(node());
    if (auto anim = appearing()) {
        // Started and paused at once. onShow and isReadyToClose rely on isRunning() being true for
        // the paused tween as well.
        firstAppearance_ = anim->tweenAnother(tweenTarget, {this, [this] { popupAppeared.raise(this); }});
        firstAppearance_.pause();
    }
    Popup::onCreate();
}

void BaseNGUIPopup::onShow(PopupState previous) {
    Popup::onShow(previous);
    if (firstAppearance_.isRunning()) startSteplet(letGo());
    if (playShowSound) AudioManager::instance()->soundController().play("popupShow");
}

// The first frames of a new popup are long: its movement begins after them.
Steplet BaseNGUIPopup::letGo() {
    co_yield WaitForFrames(firstAppearPauseInFrames);
    firstAppearance_.resume();
}

void BaseNGUIPopup::onPause(PopupState previous) {
    Popup::onPause(previous);
    if (previous != PopupState::Resumed) return;
    runAnim(disappearing(), {this, [this] {
                                 // The popup may have been resumed while it was still moving out;
                                 // without this test it would be sent off the screen although it
                                 // is on top.
                                 if (currentPopupState() == PopupState::Paused)
                                     node()->setLocalPosition(home_ + toOffScreen);
                                 popupHidden.raise(this);
                             }});
}

void BaseNGUIPopup::onResume(PopupState previous) {
    Popup::onResume(previous);
    // Back home first, because the tween moves tweenTarget, not the offset of the node.
    node()->setLocalPosition(home_);
    runAnim(appearing(), {this, [this] { popupAppeared.raise(this); }});
}

void BaseNGUIPopup::onHide(PopupState previous, bool isSilent) {
    Popup::onHide(previous, isSilent);
    // A covered popup is already off the screen and a silent close shows nothing, so both skip the
    // tween and destroy the node directly.
    bool moves = previous == PopupState::Resumed && !isSilent;
    runAnim(moves ? disappearing() : nullptr, {this, [this] { destroy(node()); }});
    if (playHideSound && !isSilent) AudioManager::instance()->soundController().play("popupClose");
}

}
