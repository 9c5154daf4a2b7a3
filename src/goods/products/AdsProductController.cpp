#include "goods/products/AdsProductController.h"

#include "core/registry/ComponentProvider.h"
#include "engine/scene/SceneNode.h"
#include "goods/adverts/IAdvertisementProvider.h"
#include "goods/claims/PlayerWallet.h"

namespace game {

DESCRIBE(AdsProductController) {
    d.base<ProductController>();
    d.field("location", &AdsProductController::location);
}

void AdsProductController::onStart() { node()->setActive(bool(D::i<IAdvertisementProvider>())); }

bool AdsProductController::isPurchaseAvailable() const {
    auto adverts = D::i<IAdvertisementProvider>();
    return !isPurchasing() && product() && adverts && adverts->isRewardedAdsReady(location);
}

void AdsProductController::purchaseProduct() {
    D::i<IAdvertisementProvider>()->showRewardedAds(location, {this, &AdsProductController::onShown});
}

void AdsProductController::onShown(const AdShowResult& result) {
    if (!isPurchasing()) return;
    if (result.result == AdsResult::Skipped) return onPurchaseCancelled();
    // The film was its price.
    if (result.result == AdsResult::Finished && Claims::pay(*sold()->asGift(), claim))
        return PlayerWallet::whenSaved({this, &AdsProductController::onPurchaseComplete});
    onPurchaseFailed();
}

}
