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

void AdsProductController::purchaseProduct() {
    D::i<AdvertisementManager>()->showRewarded(location, {this, &AdsProductController::onShown}, true);
}

void AdsProductController::onShown(const AdShowResult& result) {
    if (result.result == AdsResult::Skipped) return onPurchaseCancelled();
    // The film was its price.
    Claim atOnce = claim;
    atOnce.mayWait = false;
    if (result.isWatched() && Claims::pay(*sold()->asGift(), atOnce))
        return D::i<AdvertisementManager>()->whenGone({this, &AdsProductController::onPurchaseComplete});
    onPurchaseFailed();
}

}
