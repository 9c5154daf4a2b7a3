/*
 * Turns a few game events and purchases into events of the social network. track() and
 * trackPurchase() only start steplets, which wait for the game parameters and the network before
 * anything is logged.
 */
#include "telemetry/analytics/FBAnalyticsTracker.h"

#include "core/registry/ComponentProvider.h"
#include "core/util/StringTools.h"
#include "data/profile/UserProfileController.h"
#include "engine/device/Prefs.h"
#include "engine/device/sdk/Sdk.h"

namespace game {

DESCRIBE(FBAnalyticsTracker) { d.base<BaseAnalyticsTracker>(); }

void FBAnalyticsTracker::initialize() {
    if (auto proxy = D::i<FacebookProxy>()) proxy->init();
    BaseAnalyticsTracker::initialize();
}

Steplet FBAnalyticsTracker::waitForNetwork() {
    while (!Sdk::social().isStarted()) co_yield nullptr;
}

void FBAnalyticsTracker::track(const std::string& eventName, Texts& paramObjects, int) {
    // doTrack() takes name and map by value, since it may still be waiting when the caller's are
    // gone.
    startSteplet(doTrack(eventName, paramObjects));
}

Steplet FBAnalyticsTracker::doTrack(std::string eventName, Texts paramObjects) {
    co_yield waitForGameParameters();
    auto settings = gameParameters->data()[fbAnalytics];
    if (!settings.getBool("enabled")) co_return;
    co_yield waitForNetwork();
    auto& network = Sdk::social();
    if (settings.getBool("sendTutorial") && checkTutorialCompletion(eventName, paramObjects))
        network.logEvent("fb_mobile_tutorial_completion");
    // Any event from 24 to just under 48 hours after the install can set this off; the stored key
    // keeps it to one time.
    if (checkRetentionDayN(1) && !Prefs::has(ret1PrefsKey)) {
        network.logEvent("fb_mobile_achievement_unlocked", {{"fb_description", "retention_day1"}});
        Prefs::setInt(ret1PrefsKey, 1);
        Prefs::save();
    }
    if (auto level = checkLevelCompletion(eventName, paramObjects); level && settings.getBool("sendLevel"))
        network.logEvent("fb_mobile_level_achieved", {{"fb_level", std::to_string(*level)}});
    if (isAdditionalInterestingEvent(eventName)) network.logEvent(eventName);
}

Steplet FBAnalyticsTracker::doTrackFG(std::string id) {
    co_yield waitForNetwork();
    Sdk::social().logEvent("fg" + id);
}

void FBAnalyticsTracker::trackPurchase(const Texts& parameters, bool validated) {
    if (validated) startSteplet(doTrackPurchase(parameters));
}

Steplet FBAnalyticsTracker::doTrackPurchase(Texts parameters) {
    constexpr int week = 7 * 24 * 3600;
    co_yield waitForGameParameters();
    // A missing "sendMode" counts as "7day".
    std::string mode = gameParameters->data()[fbAnalytics].getString("sendMode", "7day");
    if (mode != "7day" && mode != "all") co_return;
    co_yield waitForNetwork();
    auto isLoaded = [] {
        auto profile = UserProfileController::instance();
        return profile && profile->isInitialized() && profile->userProfile()->modelLoaded();
    };
    while (!isLoaded()) co_yield nullptr;
    auto price = StringTools::tryExtractFloat(textOf(parameters, "realPriceValue"));
    // In "7day" mode a purchase at exactly 604800 seconds still counts, while one on day 8
    // doesn't.
    if (!price || (mode == "7day" && secondsFromInstall() > week)) co_return;
    // A price of 10.00 is logged as 7.00, in the currency of the purchase.
    Sdk::social().logPurchase(*price * storeComission, textOf(parameters, "realPriceCurrency"));
}

}
