/*
 * Passes while the films counted for this location and period are fewer than the limit.
 */
#include "goods/spare/UsageCountInPeriodSceneNodeValidator.h"

namespace game {

DESCRIBE(UsageCountInPeriodSceneNodeValidator) {
    d.base<BaseAdsValidator>();
    d.field("count", &UsageCountInPeriodSceneNodeValidator::count);
    d.field("periodSeconds", &UsageCountInPeriodSceneNodeValidator::periodSeconds);
}

bool UsageCountInPeriodSceneNodeValidator::validate() {
    int most = useParameters ? parameters().maxVisitCountInInterval : count;
    int seconds = useParameters ? parameters().visitIntervalInSecond : periodSeconds;
    // With a limit of 1, one counted film is enough to refuse. The location comes from
    // parameters() even when useParameters is off.
    return AdHistory::count(films(), seconds, parameters().location) < most;
}

}
