/*
 * Counts visits for each advert location in the persistent prefs and lets adverts through once the
 * count is high enough.
 */
#include "goods/spare/IsNotFirstVisitAdsValidator.h"

#include "core/registry/ComponentProvider.h"
#include "data/prefs/PersistentPrefsManager.h"

namespace game {

DESCRIBE(IsNotFirstVisitAdsValidator) {
    d.base<BaseAdsValidator>();
    d.field("increaseVisitCount", &IsNotFirstVisitAdsValidator::increaseVisitCount);
    d.field("validCount", &IsNotFirstVisitAdsValidator::validCount);
}

void IsNotFirstVisitAdsValidator::initialize() {
    auto& location = parameters().location;
    auto prefs = D::i<PersistentPrefsManager>();
    // The location itself is the key, so validators of one location share a count. With the
    // default validCount of 2, the first visit stores 1 and fails, the second stores 2 and passes.
    if (prefs && increaseVisitCount && !location.empty())
        prefs->setInt(location, prefs->getInt(location, 0) + 1);
}

bool IsNotFirstVisitAdsValidator::validate() {
    auto& location = parameters().location;
    auto prefs = D::i<PersistentPrefsManager>();
    return prefs && !location.empty() && prefs->getInt(location, 0) >= validCount;
}

}
