/*
 * Passes when an advert manager is registered and it has a rewarded film ready for this location;
 * without a manager it fails.
 */
#include "goods/adverts/IsVideoReadyAdsValidator.h"

#include "core/registry/ComponentProvider.h"
#include "goods/adverts/AdvertisementManager.h"

namespace game {

DESCRIBE(IsVideoReadyAdsValidator) { d.base<BaseAdsValidator>(); }

bool IsVideoReadyAdsValidator::validate() {
    auto adverts = D::i<AdvertisementManager>();
    return adverts && adverts->isRewardedVideoReady(parameters().location);
}

}
