#include "shop/special/GenericSpecialOfferScenarioItem.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletExtensions.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(GenericSpecialOfferScenarioItem) { d.base<BaseSpecialOfferItem>(); }

bool GenericSpecialOfferScenarioItem::isPopupScenario() const { return offer_ && mayOpenPopup(*offer_); }

bool GenericSpecialOfferScenarioItem::checkCondition() {
    offer_ = offerModel();
    if (!isAvailable(offer_) || D::i<IPopupManager>()->isPopupOpenedOrOpening()) return false;
    if (hasIcon() && !offerIconRef.requiredBundleExists()) return false;
    return mayOpenPopup(*offer_) || (hasIcon() && mayHaveIcon(*offer_));
}

void GenericSpecialOfferScenarioItem::execute() {
    StepletExtensions::startStepletSafe(*this, run(), {this, [this] { finishExecute(); }});
}

Steplet GenericSpecialOfferScenarioItem::run() {
    auto offer = offer_;
    if (hasIcon()) co_yield offerIconRef.loadAssetAsyncSteplet();
    if (mayOpenPopup(*offer)) {
        this->offer(offer, {this, [this] { finishExecute(); }});
    } else {
        addIcon(offer);
        finishExecute();
    }
}

void GenericSpecialOfferScenarioItem::offer(const Offer& offer, Action<> ended) {
    openPopup(offer, {this, [this, offer, ended] {
                          addIcon(offer);
                          ended();
                      }});
}

}
