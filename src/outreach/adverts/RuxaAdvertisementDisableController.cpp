/*
 * After the base class has done its update, takes the "no_ads" icon out of the lobby if the
 * profile no longer shows interstitials and there is an icon container.
 */
#include "outreach/adverts/RuxaAdvertisementDisableController.h"

#include "core/registry/SceneComponentProvider.h"
#include "goods/adverts/AdHistory.h"
#include "lobby/panels/LobbyIconContainerManager.h"

namespace game {

DESCRIBE(RuxaAdvertisementDisableController) { d.base<AdvertisementDisableController>(); }

void RuxaAdvertisementDisableController::update() {
    AdvertisementDisableController::update();
    auto icons = S::di<LobbyIconContainerManager>();
    if (icons && !AdHistory::profile()->showInterstitialAds()) icons->removeIcon("no_ads");
}

}
