/*
 * Moves a sign between shown and hidden through two states in which it is under way. show and hide
 * only record the wish; follow weighs it against rewards that are flying here and calls play when
 * the sign has to turn round. play starts the tweens, and their end comes back through onMoved,
 * which settles the state. The sign registers with its UIPanelItemsController at start, which
 * hands it the settings that play needs for a slide.
 */
#include "app/panel/PanelItemView.h"

#include "app/panel/UIPanelItemsController.h"
#include "core/registry/ComponentProvider.h"
#include "goods/views/FlyingRewardAnimation.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE_ENUM(PanelItemLocation, Left, Right, Top, Bottom);
DESCRIBE(PanelItemView) {
    d.base<Scriptlet>();
    d.field("viewName", &PanelItemView::viewName);
    d.field("overriddenView", &PanelItemView::overriddenView);
    d.field("location", &PanelItemView::location);
    d.field("xMove", &PanelItemView::xMove);
    d.field("comesOverWindows", &PanelItemView::comesOverWindows);
    d.field("overrideControls", &PanelItemView::overrideControls);
    d.field("showTweener", &PanelItemView::showTweener);
    d.field("scaleTweener", &PanelItemView::scaleTweener);
    d.field("canvasGroup", &PanelItemView::canvasGroup);
    d.field("artContainer", &PanelItemView::artContainer);
    d.field("tutorialTransform", &PanelItemView::tutorialTransform);
}

void PanelItemView::onCreate() {
    if (scaleTweener) scaleTweener->setEnabled(false);
    if (!showTweener) return;
    showTweener->setEnabled(false); // it only plays when it is called
    showTweener->onFinished.add({this, &PanelItemView::onMoved});
}

// The destinations are collected once, inactive ones included, so one added to the sign later
// isn't heard. They come before registering, because the panel may call hide at once and follow
// looks through them.
void PanelItemView::onStart() {
    destinations_ = node()->allInChildren<FlyingRewardDestination>(Inactive::Include);
    for (auto& destination : destinations_)
        destination->expecting.changed.add({this, [this](bool) { follow(true); }});
    if (auto panel = D::i<UIPanelItemsController>()) panel->registerItem(this);
}

void PanelItemView::onDestroy() {
    if (auto panel = D::i<UIPanelItemsController>()) panel->unregisterItem(this);
}

// The tween's end stays as it was laid out and its start is derived from it. With xMove, a delta
// of 200 and an end at x = 0, a sign on the left starts at -200 and one on the right at 200.
void PanelItemView::setSettings(const Ref<TweenPanelPositionAndScaleSettings>& settings) {
    settings_ = settings;
    if (!settings) return;
    bool isNegative = location == PanelItemLocation::Left || location == PanelItemLocation::Bottom;
    float sign = isNegative ? -1.f : 1.f;
    if (showTweener) {
        showTweener->from = showTweener->to + (xMove ? Vec3(sign * settings->horizontalDeltaMove, 0, 0)
                                                     : Vec3(0, sign * settings->verticalDeltaMove, 0));
        showTweener->play(true); // its end is where the sign stands
        // This may raise onFinished, which onMoved ignores as long as the state is a settled one.
        showTweener->forcedFinish();
    }
    if (!scaleTweener) return;
    scaleTweener->from = xMove ? settings->horizontalScaleFrom : settings->verticalScaleFrom;
    scaleTweener->to = xMove ? settings->horizontalScaleTo : settings->verticalScaleTo;
}

void PanelItemView::setCustomTweenDelay(float delay) {
    if (showTweener) showTweener->delay = delay;
}

// The node itself fills its parent, so its own y wouldn't tell the signs of a column apart; that
// of its first child does.
float PanelItemView::height() const {
    return (node()->childCount() ? node()->child(0) : node())->position().y;
}

void PanelItemView::show(bool isAnimated) {
    isWanted_ = true;
    follow(isAnimated);
}

void PanelItemView::hide(bool isAnimated) {
    isWanted_ = false;
    follow(isAnimated);
}

// While the popup at fakePopupPath is active the answer is no, whatever else is open, so that a
// flying reward's own popup doesn't keep its sign away.
bool PanelItemView::isWindowOpen() {
    auto popups = D::i<IPopupManager>();
    return popups && popups->isPopupOpenedOrOpening() &&
           !popups->isPopupActive(FlyingRewardAnimation::fakePopupPath);
}

// A sign on its way in counts as seen and one on its way out as not seen. So a repeated show
// doesn't start the slide again, while a show during the way out turns it round at once.
void PanelItemView::follow(bool isAnimated) {
    bool isExpecting = std::ranges::any_of(
        destinations_, [](auto& destination) { return destination && destination->expecting.isLocked(); });
    bool isSeen = state_ == State::Shown || state_ == State::Showing;
    // An open window only keeps a hidden sign from coming for a reward. One that is already seen
    // stays for it.
    if (!isSeen && !comesOverWindows && isWindowOpen()) isExpecting = false;
    if (isSeen != (isWanted_ || isExpecting)) play(!isSeen, isAnimated);
    // Asked anew, since play may have changed the state. Showing has also switched the touches on,
    // which is taken back here if only a reward wants the sign.
    bool isThere = state_ == State::Shown || state_ == State::Showing;
    if (canvasGroup && isThere) canvasGroup->takesTouches = isWanted_; // below it are a window's own buttons
}

void PanelItemView::play(bool isShowing, bool isAnimated) {
    // Set before the tweens start, because onMoved does nothing unless the sign is under way.
    state_ = isShowing ? State::Showing : State::Hiding;
    if (isShowing)
        setVisible(true);
    else if (canvasGroup)
        canvasGroup->takesTouches = false;
    if (!isShowing) leaves.raise();
    // Without a tween or settings the sign jumps to its end, even if an animation was asked for.
    if (!showTweener || !settings_) return onMoved();
    if (!overrideControls) {
        showTweener->animationCurve = isShowing ? settings_->curveForward : settings_->positionCurveReverse;
        showTweener->duration = isShowing ? settings_->forwardDuration : settings_->reverseDuration;
        if (scaleTweener) {
            scaleTweener->animationCurve =
                isShowing ? settings_->forwardScaleCurve : settings_->reverseScaleCurve;
            scaleTweener->duration =
                isShowing ? settings_->forwardScaleDuration : settings_->reverseScaleDuration;
        }
    }
    if (scaleTweener) scaleTweener->play(isShowing);
    showTweener->play(isShowing);
    // The tween may have ended within play already; then the state is settled and there is nothing
    // left to force.
    if (!isAnimated && isAnimating()) showTweener->forcedFinish();
}

void PanelItemView::onMoved() {
    if (!isAnimating()) return;
    state_ = state_ == State::Showing ? State::Shown : State::Hidden;
    // Only now does the sign vanish: on the way out it stays visible, though it has taken no
    // touches since play.
    if (isHidden()) setVisible(false);
}

void PanelItemView::setVisible(bool isVisible) {
    if (canvasGroup) {
        canvasGroup->alpha = isVisible ? 1 : 0;
        canvasGroup->interactable = canvasGroup->takesTouches = isVisible;
    } else if (artContainer) {
        artContainer->setActive(isVisible);
    }
}

}
