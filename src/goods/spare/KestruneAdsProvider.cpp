/*
 * Turns the provider's calls into calls of two kits: readiness is asked of the Sdk's adverts,
 * while showing and banners go to the publisher's kit.
 */
#include "goods/spare/KestruneAdsProvider.h"

#include "engine/device/sdk/Sdk.h"
#include "goods/adverts/Kestrune.h"

namespace game {

DESCRIBE(KestruneAdsProvider) { d.base<MediatedAdsProvider>(); }

bool KestruneAdsProvider::isRewardedAdsReady(const std::string&) const {
    // Readiness is known by kind only, so the location makes no difference to the answer.
    return Sdk::ads().isReady(Kind::Rewarded);
}

bool KestruneAdsProvider::isAdsReady(const std::string&) const {
    return Sdk::ads().isReady(Kind::Interstitial);
}

void KestruneAdsProvider::requestShow(Kind kind, const std::string& location) {
    // Any kind other than Rewarded is shown as an interstitial.
    kind == Kind::Rewarded ? Kestrune::showRewardVideo(location) : Kestrune::showInterstitialVideo(location);
}

void KestruneAdsProvider::loadBanner(const std::string& location, BannerSize size, BannerPosition position) {
    Kestrune::loadBanner(size, position, location);
}

void KestruneAdsProvider::destroyBanner() { Kestrune::destroyBanner(); }

}
