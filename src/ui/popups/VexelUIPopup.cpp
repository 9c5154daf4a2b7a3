/*
 * Puts movements and sounds around the state changes of Popup. Each change queues a movement with
 * a callback, and the callback passes the change on to Popup when the movement has ended. One
 * movement runs at a time; finish calls its callback and starts the next. A silent hide goes past
 * the queue.
 */
#include "ui/popups/VexelUIPopup.h"

#include "engine/ui/UiRect.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(VexelUIPopup) {
    d.base<Popup>();
    d.field("tweenController", &VexelUIPopup::tweenController);
    d.field("tweenTarget", &VexelUIPopup::tweenTarget);
    d.field("playShowSound", &VexelUIPopup::playShowSound);
    d.field("playHideSound", &VexelUIPopup::playHideSound);
}

void VexelUIPopup::onCreate() {
    if (auto rect = node()->get<UiRect>()) {
        // Stretches the popup over its whole parent, whatever rect the template had.
        rect->setPivot({0.5f, 0.5f});
        rect->setAnchorMin({0, 0});
        rect->setAnchorMax({1, 1});
        rect->setOffsetMin({0, 0});
        rect->setOffsetMax({0, 0});
    }
    Popup::onCreate();
    // With an appearing tween it starts at creation, without waiting for onShow.
    if (tweenController && tweenController->appAnim) appear();
}

void VexelUIPopup::appear() {
    // Both onCreate and onShow may come here; only the first call counts.
    if (std::exchange(hasAppeared_, true)) return;
    add({true, PopupState::Created, {this, &VexelUIPopup::onPopupAppeared}});
    if (playShowSound) AudioManager::instance()->soundController().play(popupShowSound());
}

void VexelUIPopup::onShow(PopupState previous) {
    previous_ = previous;
    if (previous == PopupState::Created) appear();
}

void VexelUIPopup::onPause(PopupState previous) {
    previous_ = previous;
    // From Paused or Closed there is nothing to move away.
    if (previous != PopupState::Paused && previous != PopupState::Closed)
        add({false, PopupState::Closed, {this, &VexelUIPopup::onPaused}});
}

void VexelUIPopup::onPaused() {
    // A resume may have come while the movement was waiting or running; switching the node off
    // then would hide an open popup.
    if (currentPopupState() != PopupState::Resumed) node()->setActive(false); // it may be back already
    Popup::onPause(previous_);
}

void VexelUIPopup::onResume(PopupState previous) {
    previous_ = previous;
    if (previous == PopupState::Resumed) return;
    // Switched on before the movement, since onPaused may have switched it off.
    node()->setActive(true);
    add({true, PopupState::Closed, {this, &VexelUIPopup::onPopupAppeared}});
}

void VexelUIPopup::onPopupAppeared() {
    // Serves the first appearance and each return; the state before tells which.
    if (previous_ == PopupState::Created)
        Popup::onShow(previous_);
    else
        Popup::onResume(previous_);
}

void VexelUIPopup::onHide(PopupState previous, bool isSilent) {
    if (std::exchange(isHiding_, true)) return;
    previous_ = previous;
    // Popup's part is done at once, without movement, sound or the destroying in onHidden.
    if (isSilent) return Popup::onHide(previous, true);
    // Only a popup that was open moves away; a paused one goes without a tween.
    add({false, PopupState::Resumed, {this, &VexelUIPopup::onHidden}});
    if (playHideSound) AudioManager::instance()->soundController().play(popupCloseSound());
}

void VexelUIPopup::onHidden() {
    Popup::onHide(previous_, false);
    // Drops whatever still waits, so that finish stops instead of starting a movement on a
    // destroyed node.
    animations_.clear();
    destroy(node());
}

void VexelUIPopup::add(TweenData tween) {
    animations_.push_back(std::move(tween));
    // The running movement stays at the front until it is finished, so a size of 1 means that
    // nothing else was running.
    if (animations_.size() == 1) startNext();
}

void VexelUIPopup::startNext() {
    if (animations_.empty()) return;
    auto& [isAppearing, onlyFrom, callback] = animations_.front();
    Ref<CustomTweener> tweener;
    if (tweenController) tweener = isAppearing ? tweenController->appAnim : tweenController->disappAnim;
    // The state is compared when the movement's turn comes, not when it was queued. Without a
    // fitting tween the callback comes at once.
    if (tweener && (onlyFrom == PopupState::Closed || onlyFrom == previous_))
        tweener->tweenAnother(tweenTarget ? tweenTarget : node(), {this, &VexelUIPopup::finish});
    else
        finish();
}

void VexelUIPopup::finish() {
    // A copy, because onHidden clears the queue, and the entry with it, during the call.
    auto callback = animations_.front().callback;
    callback();
    if (animations_.empty()) return; // it is over
    animations_.pop_front();         // only now, so that what the callback adds isn't started twice
    startNext();
}

}
