/*
 * Shows or hides a sale's button on each frame, by its timer and by a pref that marks the sale as
 * over. A click opens the sale's popup. When that closes, or can't open, the pref is read again,
 * and a finished sale loses its button and its timer at once.
 */
#include "shop/offers/OfferTimerController.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "lobby/panels/BaseLobbyIcon.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(OfferTimerController) {
    using C = OfferTimerController;
    d.base<Scriptlet>();
    d.field("timerLabel", &C::timerLabel);
    d.field("saleObject", &C::saleObject);
    d.field("timerName", &C::timerName);
    d.field("offerPref", &C::offerPref);
    d.field("salePopup", &C::salePopup).tag("names", "popups");
    d.call("OnClick", &C::onClick);
}

// An absent pref reads as -1, so a sale that nothing has been stored about goes on.
bool OfferTimerController::isOver() const { return D::i<IPersistentPrefs>()->getInt(offerPref, -1) == 1; }

void OfferTimerController::onStart() {
    // The timer stays null then, and onFrame() leaves the button hidden.
    if (isOver()) return hide();
    timer_ = PersistentNotScriptletTimer::getTimerByName(timerName);
}

void OfferTimerController::hide() const {
    if (auto icon = saleObject->get<BaseLobbyIcon>())
        icon->hide(); // its neighbours move up
    else
        saleObject->setActive(false);
}

void OfferTimerController::onFrame() {
    if (!timer_) return;
    bool isOn = !isOver() && timer_->timeToStop() > 0;
    if (isOn) timerLabel->text = showTime();
    if (isOn && !saleObject->isActive()) saleObject->setActive(true);
    if (!isOn && saleObject->isActive()) hide();
}

std::string OfferTimerController::showTime() const {
    // Minutes aren't wrapped into hours: 3725 seconds give "62:05".
    int left = int(timer_->timeToStop());
    return Text::format("{0}:{1:00}", left / 60, left % 60);
}

void OfferTimerController::onClick() {
    D::i<IPopupManager>()->openPopup(salePopup, {.closed = {this, &OfferTimerController::onPopupClose},
                                                 .aborted = {this, &OfferTimerController::onPopupClose}});
}

void OfferTimerController::onPopupClose() {
    if (!isOver()) return;
    hide();
    if (timer_) timer_->endCount();
}

}
