// The publisher's kit. A build that has it brings its object, which tells here that it is ready. Adverts go through it, so that it
// knows where each was shown.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/device/sdk/AdsSdk.h"

namespace game {

class Kestrune {
public:
    static inline Event<> onInitialized;

    // Of the last of each.
    static inline std::string rewardPlacement, interstitialPlacement, bannerPlacement;
    static inline AdsSdk::BannerPosition bannerPosition = AdsSdk::BannerPosition::Bottom;

    static void showRewardVideo(const std::string& placement);
    static void showInterstitialVideo(const std::string& placement);
    static void loadBanner(AdsSdk::BannerSize size, AdsSdk::BannerPosition position,
                           const std::string& placement);
    static void destroyBanner();
};

}
