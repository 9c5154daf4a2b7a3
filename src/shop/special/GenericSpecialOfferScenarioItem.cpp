/*
 * Shows the offer chosen by the last checkCondition(). When its popup is due, the icon follows
 * only after that has closed or been aborted; otherwise it comes at once.
 */
#include "shop/special/GenericSpecialOfferScenarioItem.h"

#include "core/steplets/StepletExtensions.h"

namespace game {

DESCRIBE(GenericSpecialOfferScenarioItem) { d.base<BaseSpecialOfferItem>(); }

void GenericSpecialOfferScenarioItem::execute() {
    StepletExtensions::startStepletSafe(*this, run(), {this, [this] { finishExecute(); }});
}

Steplet GenericSpecialOfferScenarioItem::run() {
    auto offer = this->offer();
    if (hasIcon()) co_yield offerIconRef.loadAssetAsyncSteplet();
    // Asked again, since loading the icon takes time in which the answer may change.
    if (mayOpenPopup(*offer)) {
        show(offer, {this, [this] { finishExecute(); }});
    } else {
        addIcon(offer);
        finishExecute();
    }
}

void GenericSpecialOfferScenarioItem::show(const Offer& offer, Action<> ended) {
    openPopup(offer, {this, [this, offer, ended] {
                          addIcon(offer);
                          ended();
                      }});
}

}
