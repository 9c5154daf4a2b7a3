/*
 * Keeps a steplet going beside an open popup, bound to the popup's life. At each step it asks
 * whether the offer is still for sale and whether the window is busy, and presses the close button
 * when neither holds.
 */
#include "shop/offers/OfferWindow.h"

#include "app/login/OperationAllowanceContainer.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "shop/offers/OfferCard.h"

namespace game {

void OfferWindow::watch(const Ref<Popup>& popup, Question isForSale) {
    StepletRunner::immortalInstance()->startSteplet(closeWhenOver(popup, std::move(isForSale)),
                                                    LifeRef<Object>(popup));
}

Steplet OfferWindow::closeWhenOver(Ref<Popup> popup, Question isForSale) {
    // The lock lives as long as the steplet, so server sync is held back until the popup's state
    // is Closed, not just until closing begins.
    Lock sync;
    if (auto allowance = D::i<OperationAllowanceContainer>()) sync = allowance->holdServerSync();
    do {
        co_yield nullptr;
        if (!isForSale() && !isBusy(*popup->node())) popup->onCloseButton();
    } while (popup && popup->currentPopupState() != PopupState::Closed);
}

bool OfferWindow::isBusy(const SceneNode& window) {
    auto buys = [](auto& controller) { return controller->isPurchasing(); };
    // Hidden children count too: a purchase or payout under an inactive node still keeps the
    // window open.
    auto paysOut = [](auto& card) { return card->isPayingOut(); };
    return std::ranges::any_of(window.allInChildren<BaseProductController>(Inactive::Include), buys) ||
           std::ranges::any_of(window.allInChildren<OfferCard>(Inactive::Include), paysOut);
}

}
