/*
 * Opens the offer's popup if that is allowed, and sees to its icon through showIt. The same action
 * goes to openPopup or is called directly, so the item finishes on both ways.
 */
#include "shop/spare/RuxaGenericSpecialOfferScenarioItem.h"

#include "core/steplets/StepletExtensions.h"

namespace game {

DESCRIBE(RuxaGenericSpecialOfferScenarioItem) { d.base<BaseSpecialOfferItem>(); }

bool RuxaGenericSpecialOfferScenarioItem::checkCondition() {
    bool hasIconAlready = icon_ && icon_->node()->isActive();
    // An item without a popup has nothing to add once its icon is active.
    return BaseSpecialOfferItem::checkCondition() && (isPopupScenario() || !hasIconAlready);
}

void RuxaGenericSpecialOfferScenarioItem::execute() {
    auto offer = this->offer();
    bool wantsIcon = offer->type != SpecialOfferModel::OfferType::OneShot && hasIcon();
    Action<> showIt{
        this, [this, offer, wantsIcon] {
            if (!wantsIcon) return finishExecute();
            StepletExtensions::startStepletSafe(*this, showIcon(offer), {this, [this] { finishExecute(); }});
        }};
    if (mayOpenPopup(*offer))
        openPopup(offer, showIt);
    else
        showIt();
}

Steplet RuxaGenericSpecialOfferScenarioItem::showIcon(Offer offer) {
    // The icon's asset has to be loaded before addIcon can use it.
    co_yield offerIconRef.loadAssetAsyncSteplet();
    icon_ = addIcon(offer);
    finishExecute();
}

}
