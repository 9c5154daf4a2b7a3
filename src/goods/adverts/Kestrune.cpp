/*
 * Switches the publisher's services on and off as the player's consent changes, and passes adverts
 * on to the ads kit. The static methods keep the placement in static fields first, because the
 * calls to the kit carry none. The scriptlet itself compares consent with its own state in each
 * frame, and sends level results to analytics.
 */
#include "goods/adverts/Kestrune.h"

#include "core/ports/IPlayerConsent.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/device/sdk/Sdk.h"
#include "goods/adverts/AppMetricaEvents.h"

namespace game {

DESCRIBE(Kestrune) {
    d.base<Scriptlet>();
    d.field("usesAttribution", &Kestrune::usesAttribution);
}

static bool isAllowed() {
    auto consent = D::i<IPlayerConsent>();
    return consent && consent->isGiven();
}

void Kestrune::onStart() {
    listen(Sdk::publisher().initialized, {this, &Kestrune::tellReady});
    // Without consent onFrame doesn't start the services, so whoever waits for onInitialized is
    // released here. The event can come again if the player agrees later.
    if (!isAllowed()) tellReady();
}

void Kestrune::onFrame() {
    if (isAllowed() == isRunning_) return;
    isRunning_ = !isRunning_;
    isRunning_ ? Sdk::publisher().start() : Sdk::publisher().stop();
}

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

void Kestrune::notifyLevelCompleted(int level, bool completed, const AnalyticsSdk::Parameters& data) const {
    // Levels 5, 10, 15 and 20 pass: 10 sends "af_level_achieved10", 12 and 25 send nothing here.
    // The call at the end gets all results, also those of levels that weren't completed.
    if (completed && level <= 20 &&
        level % 5 == 0) { // shows how good the players are that an advert has brought
        std::string event = "af_level_achieved" + Text::toText(level);
        if (usesAttribution) Sdk::analytics(attribution).event(event);
        Sdk::analytics(appAnalytics).event(event);
    }
    AppMetricaEvents::notifyLevelCompleted(level, completed, data);
}

}
