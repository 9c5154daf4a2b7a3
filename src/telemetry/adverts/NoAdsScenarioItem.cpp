/*
 * Offers the removal of adverts through a lobby icon. checkCondition() lets the item run only for
 * somebody who isn't a payer, in a lobby without that icon, and when banners or interstitials are
 * in play. execute() then adds the icon, which opens the popup through open().
 */
#include "telemetry/adverts/NoAdsScenarioItem.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "lobby/flow/panels/LobbyIconContainerManager.h"
#include "telemetry/adverts/AdvertisementDisableController.h"
#include "telemetry/adverts/BannerController.h"
#include "telemetry/adverts/InterstitialAdsManager.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(NoAdsScenarioItem) {
    d.base<AbstractScenarioItem>();
    d.field("iconRef", &NoAdsScenarioItem::iconRef);
}

bool NoAdsScenarioItem::willShowBanners() {
    auto profile = AdHistory::profile();
    auto banners = D::i<BannerController>();
    return profile && profile->showBannerAds() && banners && banners->bannersAreShowing();
}

// Permission in the profile isn't enough: the manager must also say that it has shown one.
bool NoAdsScenarioItem::willShowInterstitials() {
    auto profile = AdHistory::profile();
    auto films = D::i<InterstitialAdsManager>();
    return profile && profile->showInterstitialAds() && films && films->hasShownAny();
}

bool NoAdsScenarioItem::checkCondition() {
    auto icons = S::di<LobbyIconContainerManager>();
    return icons && !icons->getIcon(noAds) && !AdvertisementDisableController::isPayer() &&
           (willShowBanners() || willShowInterstitials());
}

void NoAdsScenarioItem::execute() {
    if (auto icon = S::di<LobbyIconContainerManager>()->addIcon(noAds, iconRef))
        icon->init({this, &NoAdsScenarioItem::open});
    // The item ends here whether or not the icon is ever used.
    finishExecute();
}

void NoAdsScenarioItem::open() { D::i<IPopupManager>()->openPopup(popupName); }

}
