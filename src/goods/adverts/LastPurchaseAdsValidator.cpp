/*
 * Passes only with a profile at hand and more than lastPurchaseInSecond seconds since its last
 * purchase; without a profile it fails.
 */
#include "goods/adverts/LastPurchaseAdsValidator.h"

namespace game {

DESCRIBE(LastPurchaseAdsValidator) { d.base<BaseAdsValidator>(); }

bool LastPurchaseAdsValidator::validate() {
    auto profile = AdHistory::profile();
    return profile &&
           AdHistory::secondsSince(profile->lastPurchaseDateTime()) > parameters().lastPurchaseInSecond;
}

}
