/*
 * Shows an offer in the lobby, first its popup if that is due and then its icon, and keeps that
 * icon so that it isn't added while it is still there. checkCondition() leaves the offer in
 * offer_, and execute() works on its own copy through the waits.
 */
#include "shop/special/RuxaGenericSpecialOfferScenarioItem.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletExtensions.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(RuxaGenericSpecialOfferScenarioItem) { d.base<BaseSpecialOfferItem>(); }

bool RuxaGenericSpecialOfferScenarioItem::isPopupScenario() const { return offer_ && mayOpenPopup(*offer_); }

bool RuxaGenericSpecialOfferScenarioItem::checkCondition() {
    offer_ = offerModel();
    if (!isAvailable(offer_) || D::i<IPopupManager>()->isPopupOpenedOrOpening()) return false;
    // An icon that exists but is inactive counts as missing, so it can be added anew.
    bool hasIconAlready = icon_ && icon_->node()->isActive();
    return mayOpenPopup(*offer_) || (hasIcon() && !hasIconAlready && mayHaveIcon(*offer_));
}

void RuxaGenericSpecialOfferScenarioItem::execute() {
    auto offer = offer_;
    // A OneShot offer gets no icon here, only its popup.
    bool wantsIcon = offer->type != SpecialOfferModel::OfferType::OneShot && hasIcon();
    // Serves both ways: as the end of the popup, or called directly when no popup is due.
    Action<> showIt{this, [this, offer, wantsIcon] {
                        if (!wantsIcon) return finishExecute();
                        StepletExtensions::startStepletSafe(*this, showIcon(offer),
                                                            {this, [this] { finishExecute(); }});
                    }};
    if (mayOpenPopup(*offer))
        openPopup(offer, showIt);
    else
        showIt();
}

Steplet RuxaGenericSpecialOfferScenarioItem::showIcon(Offer offer) {
    co_yield offerIconRef.loadAssetAsyncSteplet();
    icon_ = addIcon(offer);
    finishExecute();
}

}
