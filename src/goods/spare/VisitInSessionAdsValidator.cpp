/*
 * Passes while the visits to this location in one session are fewer than the limit.
 */
#include "goods/spare/VisitInSessionAdsValidator.h"

namespace game {

DESCRIBE(VisitInSessionAdsValidator) {
    d.base<BaseAdsValidator>();
    d.field("maxVisitCount", &VisitInSessionAdsValidator::maxVisitCount);
}

bool VisitInSessionAdsValidator::validate() {
    auto& location = parameters().location;
    int count = 0;
    // Compares with the session stored by initialize(), not with the one running now.
    for (auto& visit : visits()) count += visit.location == location && visit.sessionId == sessionId_;
    return !location.empty() && count < (useParameters ? parameters().maxVisitCountInSession : maxVisitCount);
}

}
