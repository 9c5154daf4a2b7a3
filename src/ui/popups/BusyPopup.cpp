/*
 * Runs one piece of work at a time under a lock and puts off a wished close until that work has
 * ended.
 */
#include "ui/popups/BusyPopup.h"

namespace game {

DESCRIBE(BusyPopup) { d.base<VexelUIPopup>(); }

void BusyPopup::keepBusy(Steplet work) {
    auto state = currentPopupState();
    bool isOpen = state == PopupState::Created || state == PopupState::Resumed;
    if (isOpen && !isBusy()) startSteplet(perform(std::move(work)));
}

Steplet BusyPopup::perform(Steplet work) {
    Lock busy = busy_.lock();
    co_yield work;
    // Released before closing, so isBusy() is already false for whoever asks meanwhile.
    busy.release();
    if (isOver_) closePopup();
}

void BusyPopup::closeSoon() {
    isOver_ = true;
    // While it is busy, perform() sees isOver_ at its end and closes instead.
    if (!isBusy()) closePopup();
}

// Who closes it otherwise has his reasons.
bool BusyPopup::isReadyToClose(bool isOpenNewPopup, bool isCloseButton) {
    return !(isCloseButton && isBusy()) && VexelUIPopup::isReadyToClose(isOpenNewPopup, isCloseButton);
}

}
