/*
 * Passes while fewer films than allowed were seen at this location in the current session.
 */
#include "goods/spare/UsageCountInSessionAdsValidator.h"

namespace game {

DESCRIBE(UsageCountInSessionAdsValidator) { d.base<BaseAdsValidator>(); }

bool UsageCountInSessionAdsValidator::validate() {
    int session = AdHistory::currentSession(), count = 0;
    for (auto& film : films()) count += film.location == parameters().location && film.sessionId == session;
    // A limit of 0 refuses from the start.
    return count < parameters().usageCountInSession;
}

}
