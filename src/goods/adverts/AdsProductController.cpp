/*
 * Sells a product for a watched film: the film's callback pays the goods first and only then tells
 * the button how it went. Success is reported once the film has left the screen and the payment is
 * saved.
 */
#include "goods/adverts/AdsProductController.h"

#include "core/registry/ComponentProvider.h"
#include "engine/scene/SceneNode.h"
#include "goods/adverts/AdvertisementManager.h"
#include "goods/claims/PlayerWallet.h"

namespace game {

DESCRIBE(AdsProductController) {
    d.base<ProductController>();
    d.field("location", &AdsProductController::location);
}

void AdsProductController::onStart() { node()->setActive(bool(D::i<AdvertisementManager>())); }

bool AdsProductController::isPurchaseAvailable() const {
    auto adverts = D::i<AdvertisementManager>();
    return !isPurchasing() && product() && adverts && adverts->isRewardedVideoReady(location);
}

// The film is its price, also when the window is gone by its end.
void AdsProductController::purchaseProduct() {
    Claim atOnce = claim;
    atOnce.mayWait = false;
    // Owns the goods and a copy of the claim, and checks the button before using it, so the goods
    // are paid even if the button was destroyed during the film.
    auto finish = [goods = sold()->asGift(), atOnce, button = Ref(this)](const AdShowResult& result) {
        bool isPaid = result.isWatched() && Claims::pay(*goods, atOnce);
        if (button) button->onShown(result, isPaid);
    };
    D::i<AdvertisementManager>()->showRewarded(location, finish, true);
}

void AdsProductController::onShown(const AdShowResult& result, bool isPaid) {
    // Must come before the isPaid test, since a skipped film is unpaid too and would count as
    // failed.
    if (result.result == AdsResult::Skipped) return onPurchaseCancelled();
    if (!isPaid) return onPurchaseFailed();
    D::i<AdvertisementManager>()->whenGone({this, &AdsProductController::onPurchaseComplete});
}

}
