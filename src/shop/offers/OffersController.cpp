/*
 * Decides when the offer for players who never paid comes up, and remembers in persistent prefs
 * whether it is over and when its window first and last opened. checkCondition lets the lobby run
 * the item, execute opens the popup, opening it stamps the times and starts the timer, and closing
 * it brings the icon and finishes the item. At start, a timer that is still active brings the icon
 * back without the window.
 */
#include "shop/offers/OffersController.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/PersistentNotScriptletTimer.h"
#include "core/steplets/StoredMoment.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "data/profile/UserProfileController.h"
#include "goods/billing/PurchaseJournal.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "shop/offers/OfferPace.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(OffersController) {
    d.base<AbstractScenarioItem>();
    d.field("saleObject", &OffersController::saleObject);
}

namespace {

void noteTime(const char* pref) {
    D::i<IPersistentPrefs>()->setString(pref, Text::toText(TimeUtils::getUnixTimeStamp()));
}
std::shared_ptr<PersistentNotScriptletTimer> saleTimer() {
    return PersistentNotScriptletTimer::getTimerByName(OffersController::offerFirtsPurchaseTimerName);
}

}

bool OffersController::isOver() {
    auto profile = UserProfileController::instance();
    // A missing pref reads as -1, so the offer is not over. Without a profile the pref alone
    // decides.
    return D::i<IPersistentPrefs>()->getInt(offerFirtsPurchasePref, -1) == 1 ||
           (profile && profile->userProfile()->amountMoneySpentUsd() > 0);
}

void OffersController::decline() {
    D::i<IPersistentPrefs>()->setInt(offerFirtsPurchasePref, 1);
    if (auto pace = D::i<OfferPace>()) pace->leaveButton(offerName);
}

bool OffersController::isForSale() {
    auto products = D::i<AbstractGEManager>()->getModelManager();
    return OfferPace::canBuy(
        {products->getModel<ProductModel>(offerName), products->getModel<ProductModel>(fullPriceProduct)});
}

void OffersController::onStart() {
    listen(D::i<PurchaseJournal>()->paid, {this, &OffersController::onPaid});
    if (saleTimer()->isActive() && isForSale()) showSale();
}

bool OffersController::checkCondition() {
    auto pace = D::i<OfferPace>();
    int64_t first = StoredMoment::unixTime(offerFirtsPurchasePrefFirstTime),
            now = TimeUtils::getUnixTimeStamp();
    // A first time of 0 means that the window has never opened, and the pace is told so.
    if (!pace || !pace->mayOpen(!first) || isOver()) return false;
    if (Player::level() <= lastLevelWithout) return false;
    // Counted from the first opening, not from when the offer became possible. The window may
    // return until just before hour 48; a first time of 0 skips the test.
    if (first && now - first >= showHours * TimeUtils::hourSeconds) return false;
    // More than eight hours must have passed, exactly eight is too early. If it was never shown
    // the stored time is 0 and the pause is long over.
    if (now - StoredMoment::unixTime(offerFirtsPurchasePrefLastShowTime) <=
        delayHours * TimeUtils::hourSeconds)
        return false;
    return pace->mayHaveButton(offerName) && !D::i<IPopupManager>()->isPopupOpenedOrOpening() && isForSale();
}

void OffersController::execute() { showPopup(); }

void OffersController::showPopup() {
    auto closed = [this] {
        // The icon comes only after a window that closed, but both ways out must call
        // finishExecute, or the item would never report its end.
        showSale();
        finishExecute();
    };
    D::i<IPopupManager>()->openPopup(popupofferFirtsPurchase,
                                     {.opened = {this, &OffersController::onPopupOpened},
                                      .closed = {this, closed},
                                      .aborted = {this, [this] { finishExecute(); }}});
}

// Who never saw it has lost nothing of its two days.
void OffersController::onPopupOpened() {
    // Read before the time is noted, since the note makes the first time nonzero and the pace
    // still has to hear that this was the first opening.
    bool isNew = !StoredMoment::unixTime(offerFirtsPurchasePrefFirstTime);
    if (isNew) noteTime(offerFirtsPurchasePrefFirstTime);
    noteTime(offerFirtsPurchasePrefLastShowTime);
    saleTimer()->beginCount(timeDuration);
    auto pace = D::i<OfferPace>();
    pace->opened(offerName, isNew);
    // The button is taken for the same 3600 seconds that the timer gets.
    pace->takeButton(offerName, TimeUtils::getUnixTimeStamp() + timeDuration);
}

void OffersController::showSale() {
    auto icons = S::di<LobbyIconContainerManager>();
    // Asked again here, because a purchase or a refusal may have ended the offer while its window
    // was open.
    if (isOver() || !icons || !saleObject) return;
    auto icon = icons->addIcon(offerName, saleObject->get<BaseLobbyIcon>());
    if (icon && !icon->node()->isActive()) icon->show();
}

}
