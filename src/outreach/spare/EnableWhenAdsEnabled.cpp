/*
 * Shows its node while the ad profile allows interstitials, and hides it when there is no profile.
 */
#include "outreach/spare/EnableWhenAdsEnabled.h"

#include "engine/scene/SceneNode.h"
#include "goods/adverts/AdHistory.h"

namespace game {

DESCRIBE(EnableWhenAdsEnabled) { d.base<Scriptlet>(); }

void EnableWhenAdsEnabled::onFrame() {
    auto profile = AdHistory::profile();
    node()->setActive(profile && profile->showInterstitialAds());
}

}
