/*
 * Asks the billing provider to restore purchases and waits for it frame by frame, with the screen
 * locked, until it answers or patience runs out. What is owned afterwards decides how it ends; the
 * answer only picks the text when the product isn't owned.
 */
#include "goods/billing/PurchasesRestorer.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Awaited.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Time.h"
#include "goods/billing/BillingManager.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(PurchasesRestorer) {
    d.base<Scriptlet>();
    d.field("product", &PurchasesRestorer::product).tag("names", "products");
    d.call("RestorePurchases", &PurchasesRestorer::restorePurchases);
}

void PurchasesRestorer::restorePurchases() {
    auto* provider = BillingManager::activeBillingProvider();
    if (!provider || !provider->isInitialized()) return say(IPurchasing::outOfReach());
    startSteplet(restore());
}

Steplet PurchasesRestorer::restore() {
    Lock screen = D::i<IUILocker>()->lockGui(false);
    Awaited<> answer;
    BillingManager::activeBillingProvider()->restoreTransactions(answer);
    for (double end = Time::real() + patience; !answer.hasCome() && Time::real() < end;) co_yield nullptr;
    // Freed before the outcome is shown, so that the lock is gone when the window closes or the
    // message opens.
    screen.release();
    // Asked even after a timeout, since the product may be owned although no answer came.
    auto owned = BillingManager::activeBillingProvider()->purchasedNonConsumables();
    if (std::ranges::count(owned, product))
        node()->inParents<Popup>()->onCloseButton();
    else
        say(Localization::get(answer.hasCome() ? "nothing_to_restore" : "billing_silent"));
}

void PurchasesRestorer::say(const std::string& text) {
    D::i<IPopupManager>()->openPopup("MessagePopup/MessagePopup", {.opened = [text](const Ref<Popup>& popup) {
                                         popup->objectiveInit({text});
                                     }});
}

}
