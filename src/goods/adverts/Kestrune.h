// The publisher's kit, in builds that have it: starts its services once the player has agreed, and tells them of levels.
// Adverts go through it, so that it knows where each was shown.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/device/sdk/AdsSdk.h"
#include "engine/device/sdk/AnalyticsSdk.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class Kestrune : public Scriptlet {
public:
    // The services for what has led players to the game, and for the game itself.
    static constexpr const char *attribution = "AppsFlyer", *appAnalytics = "Firebase";

    bool usesAttribution = true;

    static inline Event<> onInitialized; // nobody has to wait for it any more

    // Of the last of each.
    static inline std::string rewardPlacement, interstitialPlacement, bannerPlacement;
    static inline AdsSdk::BannerPosition bannerPosition = AdsSdk::BannerPosition::Bottom;

    static void showRewardVideo(const std::string& placement);
    static void showInterstitialVideo(const std::string& placement);
    static void loadBanner(AdsSdk::BannerSize size, AdsSdk::BannerPosition position,
                           const std::string& placement);
    static void destroyBanner();

    void notifyLevelCompleted(int level, bool completed, const AnalyticsSdk::Parameters& data = {}) const;

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<Kestrune>&);

private:
    void tellReady() { onInitialized.raise(); }

    bool isRunning_ = false;
};

}
