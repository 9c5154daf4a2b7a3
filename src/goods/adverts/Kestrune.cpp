#include "goods/adverts/Kestrune.h"

#include "engine/device/sdk/Sdk.h"

namespace game {

void Kestrune::showRewardVideo(const std::string& placement) {
    rewardPlacement = placement;
    Sdk::ads().show(AdsSdk::Kind::Rewarded);
}

void Kestrune::showInterstitialVideo(const std::string& placement) {
    interstitialPlacement = placement;
    Sdk::ads().show(AdsSdk::Kind::Interstitial);
}

void Kestrune::loadBanner(AdsSdk::BannerSize size, AdsSdk::BannerPosition position,
                          const std::string& placement) {
    bannerPlacement = placement;
    bannerPosition = position;
    Sdk::ads().loadBanner(size, position);
}

void Kestrune::destroyBanner() { Sdk::ads().destroyBanner(); }

}
