/*
 * Keeps the state of one purchase and reports each step in two ways, as a global event and to its
 * own listeners. tryPurchaseProduct checks, locks the screen and calls purchaseProduct of the
 * subclass, which later ends in completion, cancellation or failure. All three endings first free
 * the screen and the controller, and only then tell anyone.
 */
#include "goods/products/ProductController.h"

#include "core/eventbus/GameEvents.h"
#include "core/json/JSONNode.h"
#include "data/resources/ResourceModel.h"
#include "engine/scene/Scenes.h"
#include "ui/popups/PopupManager.h"

namespace game {

DESCRIBE(ProductController) {
    d.base<BaseProductController>();
    d.field("availableMultiplePurchase", &ProductController::availableMultiplePurchase);
    d.field("OnPurchaseBeginActions", &ProductController::onPurchaseBeginActions);
    d.field("OnPurchaseCompleteActions", &ProductController::onPurchaseCompleteActions);
    d.field("OnPurchaseFailedActions", &ProductController::onPurchaseFailedActions);
    d.field("OnPurchaseCanceledActions", &ProductController::onPurchaseCanceledActions);
}

void ProductController::updateProduct(const Product& product) {
    // A change during a purchase is dropped, not postponed; the answer is matched by the name of
    // the product that was asked for.
    if (!isPurchasing_) BaseProductController::updateProduct(product);
}

bool ProductController::isPurchaseAvailable() const {
    // Once completed, a controller that sells once stays unavailable, whatever product it gets
    // later.
    return !isPurchasing_ && (!isPurchasingCompleted_ || availableMultiplePurchase) && product();
}

ProductController::Product ProductController::sold() const {
    // When the goods are given elsewhere, the product is sold without them, so the player doesn't
    // get them twice.
    return modificationsAppliedElsewhere ? product()->withGoods({}) : product();
}

void ProductController::tryPurchaseProduct() {
    // Told even when the purchase is then refused; PurchaseRequested follows only for one that
    // begins.
    tell<PurchaseTried>();
    if (!isPurchaseAvailable()) return;
    isAborted_ = false;
    onPurchasingBegan();
    if (isPurchasing_) purchaseProduct(); // whoever heard of it may have ended it
}

void ProductController::abortPurchase() {
    if (!isPurchasing_) return;
    // Set before the failure is reported, so listeners can tell an abort from a refusal. The
    // request itself isn't withdrawn here, and a late payment can still reach onPurchaseComplete.
    isAborted_ = true;
    onPurchaseFailed();
}

void ProductController::onPurchasingBegan() {
    // Set before anyone is told, so a listener that tries to buy again is refused.
    isPurchasing_ = true;
    // What is paid in the game is saved in a moment, and a film is seen: no need to show that it takes time.
    if (auto screen = D::i<IUILocker>(); screen && lockUIDuringPurchase())
        screen_ = screen->lockGui(paidWith() != PaidWith::Money);
    tell<PurchaseRequested>();
    purchasingBegan.raise(this);
    onPurchaseBeginActions.raise();
}

void ProductController::endPurchasing() {
    // Comes before the events, so a listener may start the next purchase from inside one.
    // onDestroy calls it too, lest the screen stay locked after the controller is gone.
    screen_.release();
    isPurchasing_ = false;
}

void ProductController::onPurchaseComplete() {
    endPurchasing();
    isPurchasingCompleted_ = true;
    tell<PurchaseSucceeded>();
    purchasingCompleted.raise(this);
    onPurchaseCompleteActions.raise();
}

void ProductController::onPurchaseCancelled() {
    endPurchasing();
    tell<PurchaseCanceled>();
    purchasingCanceled.raise(this);
    onPurchaseCanceledActions.raise();
}

void ProductController::onPurchaseFailed() {
    endPurchasing();
    tell<PurchaseFailed>();
    purchasingFailed.raise(this);
    onPurchaseFailedActions.raise();
}

void ProductController::onDestroy() { endPurchasing(); }

template<class E> void ProductController::tell() const {
    E event;
    storeEventArgs(event);
    // For PurchaseTried this assignment isn't even compiled.
    if constexpr (!std::same_as<E, PurchaseTried>) event.isRealCurency = paidWith() == PaidWith::Money;
    if (std::same_as<E, PurchaseSucceeded> && paidWith() == PaidWith::Film) event.trackPriceLess = true;
    notify(event);
}

static std::string resourcesOf(const ProductModel& product) {
    JSONArray list;
    for (auto& part : product.applicableModificationsAvailable() ? product.applicableModifications()
                                                                 : product.modifications()) {
        // Compares the exact type, so other kinds of modification are left out of the statistics.
        if (part->modelType != &Type::of<ResourceModel>()) continue;
        JSONClass entry;
        entry["m"] = part->model_name_id;
        entry["f"] = part->field_name;
        // A gold entry with a delta of 50 has "m", "f" and "d": 50; "v" appears only if a value is
        // set.
        if (part->change.value) entry["v"] = *part->change.value;
        if (part->change.delta) entry["d"] = *part->change.delta;
        list.add(entry);
    }
    return list.toString();
}

void ProductController::storeEventArgs(ProductEvent& event) const {
    // An attempt without a product is still reported, under the default name and without
    // modifications.
    event.productName = product() ? product()->name() : defaultProductName;
    if (product()) event.modifications = resourcesOf(*product());
    if (auto popups = Scenes::find<PopupManager>()) event.popupOpenID = popups->activePopupOpenTime();
}

}
