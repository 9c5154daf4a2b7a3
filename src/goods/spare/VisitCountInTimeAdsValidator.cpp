/*
 * Passes while the visits counted for this location and period are fewer than the limit, which
 * comes from the parameters or from its own fields.
 */
#include "goods/spare/VisitCountInTimeAdsValidator.h"

namespace game {

DESCRIBE(VisitCountInTimeAdsValidator) {
    d.base<BaseAdsValidator>();
    d.field("maxVisitCount", &VisitCountInTimeAdsValidator::maxVisitCount);
    d.field("visitIntervalInSeconds", &VisitCountInTimeAdsValidator::visitIntervalInSeconds);
}

bool VisitCountInTimeAdsValidator::validate() {
    int most = useParameters ? parameters().maxVisitCountInInterval : maxVisitCount;
    int seconds = useParameters ? parameters().visitIntervalInSecond : visitIntervalInSeconds;
    auto& location = parameters().location;
    // Without a location it refuses, whatever the count.
    return !location.empty() && AdHistory::count(visits(), seconds, location) < most;
}

}
