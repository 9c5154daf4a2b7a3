/*
 * Moves a popup through its states and tells listeners and resting objects of each change. Closing
 * goes through the manager, which takes the popup off its stack and then calls hide().
 */
#include "ui/popups/Popup.h"

#include "core/registry/ComponentProvider.h"
#include "ui/popups/BackButtonReceiver.h"
#include "ui/popups/IPopupManager.h"
#include "ui/popups/TurnMeOffWhenPopupHiding.h"

namespace game {

DESCRIBE(Popup) {
    d.base<Scriptlet>();
    d.field("blackout", &Popup::isBlackout);
    d.field("collider", &Popup::isCollider);
    d.field("showLockGui", &Popup::showLockGui);
    d.call("onCloseButton", &Popup::onCloseButton);
}

void Popup::onCreate() {
    backButton_ = node()->add<BackButtonReceiver>();
    backButton_->setup({this, &Popup::takeBackButton});
}

void Popup::takeBackButton() {
    onCloseButton();
    if (state_ != PopupState::Closed)
        backButton_->registerReceiver(); // it refused, and the next press is for it, too
}

void Popup::onStart() {
    // A popup that was paused or closed before its first frame has left Created and skips onShow.
    if (state_ == PopupState::Created) change(PopupState::Resumed, &Popup::onShow);
}

void Popup::onDestroy() {
    if (backButton_) backButton_->unregisterReceiver();
    destroyedEvent.raise(this);
}

void Popup::closePopup(bool isOpenNewPopup, bool isCloseButton) {
    if (!isReadyToClose(isOpenNewPopup, isCloseButton)) return;
    if (auto manager = D::i<IPopupManager>()) manager->closePopup(this, isOpenNewPopup);
}

// The state is Closed before onHide runs, which lets takeBackButton() tell a finished close from a
// refused one.
void Popup::hide(bool isSilent) { onHide(std::exchange(state_, PopupState::Closed), isSilent); }

void Popup::onShow(PopupState) { showPopupEventHandler.raise(this); }

void Popup::onPause(PopupState) {
    pausePopupEventHandler.raise(this);
    setResting(true);
}

void Popup::onResume(PopupState) {
    // Listeners may close the popup here, so the state is checked again before it registers for
    // the back button.
    resumePopupEventHandler.raise(this);
    setResting(false);
    // A press that came while it was covered has passed its receiver by.
    if (state_ == PopupState::Resumed && backButton_) backButton_->registerReceiver();
}

void Popup::onHide(PopupState, bool) {
    hidePopupEventHandler.raise(this);
    setResting(true);
}

void Popup::setResting(bool resting) {
    // Registered objects may be gone before the popup is.
    for (auto& object : resting_)
        if (object) object->setResting(resting);
}

}
