/*
 * Keeps a button visible while its offer runs, and opens the offer's popup on a click. onCreate()
 * looks the offer up once and subscribes to its events. Each of them leads to initButton(), which
 * works out the visibility afresh from the user data, so the order in which they arrive doesn't
 * matter.
 */
#include "shop/special/SpecialOfferButton.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/AppStateListener.h"
#include "shop/special/SpecialOfferManager.h"
#include "shop/special/SpecialOfferPopup.h"
#include "shop/special/SpecialOfferUserData.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(SpecialOfferButton) {
    d.base<Scriptlet>();
    d.field("offerName", &SpecialOfferButton::offerName);
    d.field("gridContainer", &SpecialOfferButton::gridContainer);
    d.call("OnButtonClick", &SpecialOfferButton::onButtonClick);
}

void SpecialOfferButton::onCreate() {
    auto manager = D::i<SpecialOfferManager>();
    // Without a manager or an offer of that name the model stays null; then the button hides
    // itself and a click does nothing.
    offerModel_ = manager ? manager->getSpecialOffer(offerName) : nullptr;
    if (offerModel_) {
        auto& progress = *offerModel_->userData;
        if (auto program = D::i<AppStateListener>())
            listen(program->onApplicationPauseEvent, {this, &SpecialOfferButton::initButton});
        listen(progress.offerTimerStarted, {this, &SpecialOfferButton::initButton});
        listen(progress.productBought, {this, &SpecialOfferButton::initButton});
        listen(progress.timer()->timeOutEvent(), {this, &SpecialOfferButton::initButton});
    }
    // The events only tell of later changes, so the first state is set here.
    initButton();
}

void SpecialOfferButton::initButton() { node()->setActive(canButtonBeShown()); }

// Being available isn't enough: an offer whose timer was never started has the timestamp 0 and
// gets no button.
bool SpecialOfferButton::canButtonBeShown() const {
    return offerModel_ && offerModel_->userData->timerStartedTimestamp() > 0 &&
           offerModel_->userData->isAvailable();
}

void SpecialOfferButton::onButtonClick() {
    auto popups = D::i<IPopupManager>();
    if (!offerModel_ || !popups) return;
    popups->tryOpenShopPopup(
        offerModel_->popupName,
        {.opened = {this, [this](const Ref<Popup>& popup) {
                        if (auto window = popup.as<SpecialOfferPopup>()) return window->setup(offerModel_);
                        // Only a SpecialOfferPopup can be filled from here; a popup of another
                        // class is reported by the name of its node.
                        DebugConsole::log(popup->node()->name + " is not SpecialOfferPopup", LogType::Error);
                    }}});
}

}
