/*
 * Passes while the levels won in the current session don't exceed the limit.
 */
#include "goods/spare/WinLvlInSessionSceneNodeValidator.h"

namespace game {

DESCRIBE(WinLvlInSessionSceneNodeValidator) {
    d.base<BaseAdsValidator>();
    d.field("winLevelsCount", &WinLvlInSessionSceneNodeValidator::winLevelsCount);
}

bool WinLvlInSessionSceneNodeValidator::validate() {
    auto profile = AdHistory::profile();
    int most = useParameters ? parameters().winLevelsInSession : winLevelsCount;
    // The limit itself still passes: with 1, the second win refuses. No profile refuses too.
    return profile && int(profile->winLevelModelsInCurrentSession().size()) <= most;
}

}
