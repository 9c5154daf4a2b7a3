/*
 * Offers a way out of the ads through a lobby icon, but just to players who meet them.
 * checkCondition wants no such icon yet, no payer, and a banner on the screen or an interstitial
 * film already seen. execute adds the icon and hangs open on it, which shows the popup.
 */
#include "outreach/adverts/NoAdsScenarioItem.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "outreach/adverts/AdvertisementDisableController.h"
#include "outreach/adverts/BannerController.h"
#include "outreach/adverts/InterstitialAdsManager.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(NoAdsScenarioItem) {
    d.base<AbstractScenarioItem>();
    d.field("iconRef", &NoAdsScenarioItem::iconRef);
}

// The profile's flag alone isn't enough: a banner has to be up at this moment.
bool NoAdsScenarioItem::willShowBanners() {
    auto profile = AdHistory::profile();
    auto banners = D::i<BannerController>();
    return profile && profile->showBannerAds() && banners && banners->bannersAreShowing();
}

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
    // If no icon comes back there is nothing to hook up, and the item still finishes.
    if (auto icon = S::di<LobbyIconContainerManager>()->addIcon(noAds, iconRef))
        icon->init({this, &NoAdsScenarioItem::open});
    finishExecute();
}

void NoAdsScenarioItem::open() { D::i<IPopupManager>()->openPopup(popupName); }

}
