/*
 * Connects the game's adverts to the ads SDK. The start waits for the parameters and the player's
 * consent, passes on the privacy settings, attaches the listeners and only then starts the
 * network. Until that is done nothing counts as ready, and kinds asked for meanwhile are kept in
 * wanted_ and loaded at the end. Shows, banners and pauses go straight to the SDK, and its
 * impressions come back as game events.
 */
#include "goods/adverts/IronSourceAdsProvider.h"

#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IPlayerConsent.h"
#include "core/settings/CustomBuildSettings.h"
#include "data/parameters/GameParameters.h"
#include "engine/device/Device.h"
#include "engine/device/sdk/Sdk.h"
#include "goods/Events.h"

namespace game {

DESCRIBE(IronSourceAdsProvider) {
    d.base<MediatedAdsProvider>();
    d.field("appKey", &IronSourceAdsProvider::appKey);
}

void IronSourceAdsProvider::doInitialize() { startSteplet(start()); }

Steplet IronSourceAdsProvider::start() {
    auto parameters = D::i<GameParameters>();
    for (; !parameters || !parameters->isLoaded(); parameters = D::i<GameParameters>()) co_yield nullptr;
    // Without a consent component there is nothing to wait for, and the consent is passed on below
    // as not given.
    auto consent = D::i<IPlayerConsent>();
    while (consent && consent->isDue()) co_yield nullptr;

    auto settings = parameters->data()["ads"]; // not before: the game server may have changed it
    int memory = settings.getInt("enabledFromRAM", -1);
    // Ending here leaves isInitialized_ false: no film is ever ready, and loads asked for only
    // gather in wanted_. Without an entry, or with -1, there is no limit.
    if (memory != -1 && Device::memoryMb() < memory) co_return;

    auto& ads = Sdk::ads();
    bool isForChildren = settings.getBool("isChildDirected");
    // Both keys are set in either case, so "False" is stated too and not left to a default.
    for (const char* key : {"is_deviceid_optout", "is_child_directed"})
        ads.setMetaData(key, isForChildren ? "True" : "False");
    if (isForChildren) {
        ads.setMetaData("VexelAds_coppa", "true");
        ads.setMetaData("AdMob_TFCD", "true");
        ads.setMetaData("AdMob_TFUA", "true");
        ads.setMetaData("AdMob_MaxContentRating", "MAX_AD_CONTENT_RATING_PG");
    }
    if (CustomBuildSettings::instance()->debugModelSettings != DebugModel::release)
        ads.setAdaptersDebug(true);
    using enum AdsSdk::Unit;
    // Consent and metadata are given before ads.start, so that the network begins with them; later
    // changes arrive through onConsentChanged.
    ads.setConsent(consent && consent->isGiven());
    if (consent) listen(consent->changed, {this, &IronSourceAdsProvider::onConsentChanged});
    hearNetwork();
    // Attached before the start, so that nothing the network tells during it is missed.
    listen(ads.available, {this, &IronSourceAdsProvider::onAvailable});
    listen(ads.impression, {this, &IronSourceAdsProvider::onImpression});
    ads.start(appKey, {RewardedVideo, Interstitial, Offerwall, Banner});
    // Asked for directly once, so that the flag is right from the beginning even if no event has
    // come yet.
    isRewardedAvailable_ = ads.isReady(Kind::Rewarded);
    // Set before the loads, as from here on loadNext goes to the SDK and no longer adds to
    // wanted_.
    isInitialized_ = true;
    for (auto kind : wanted_) ads.load(kind);
}

void IronSourceAdsProvider::onConsentChanged(bool isGiven) { Sdk::ads().setConsent(isGiven); }

bool IronSourceAdsProvider::isRewardedAdsReady(const std::string&) const {
    return isInitialized_ && isRewardedAvailable_;
}

bool IronSourceAdsProvider::isAdsReady(const std::string&) const {
    // Asks the SDK each time, while the rewarded films rely on the stored flag; neither looks at
    // the location.
    return isInitialized_ && Sdk::ads().isReady(Kind::Interstitial);
}

void IronSourceAdsProvider::requestShow(Kind kind, const std::string& location) {
    Sdk::ads().show(kind, location);
}

void IronSourceAdsProvider::loadNext(Kind kind) {
    if (isInitialized_)
        Sdk::ads().load(kind);
    else
        wanted_.insert(kind);
}
void IronSourceAdsProvider::destroyBanner() { Sdk::ads().destroyBanner(); }
void IronSourceAdsProvider::onPause(bool paused) { Sdk::ads().onPause(paused); }

void IronSourceAdsProvider::loadBanner(const std::string&, BannerSize size, BannerPosition position) {
    Sdk::ads().loadBanner(size, position);
}

void IronSourceAdsProvider::onImpression(const AdsSdk::Impression& impression) {
    DebugConsole::log("IronSourceImpressionListener:  ImpressionSuccessEvent impressionData = " +
                      impression.network + " " + impression.placement);
    // An impression without a known revenue is told with the value 0, so listeners can't tell it
    // from one that earned nothing.
    notify(AdImpression{.network = impression.network,
                        .unit = impression.unit,
                        .location = impression.placement,
                        .format = impression.instance,
                        .value = impression.revenue.value_or(0)});
}

}
