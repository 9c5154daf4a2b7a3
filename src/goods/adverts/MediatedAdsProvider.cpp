/*
 * Turns the events of the ads network into one answer for whoever asked for a film. begin() keeps
 * the callback and starts a time limit, the handlers of the network's events call finish(), and
 * finish() takes the callback away, so that later answers find nobody waiting. The exception is a
 * reward that comes after a failure or a skip, for which the callback is kept in lateReward_.
 */
#include "goods/adverts/MediatedAdsProvider.h"

#include "core/log/DebugConsole.h"
#include "engine/device/sdk/Sdk.h"
#include "engine/scene/Time.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(MediatedAdsProvider) { d.base<BaseAdvertisementProvider>(); }

void MediatedAdsProvider::log(const std::string& text) const {
    DebugConsole::log(Type::of(*this).name() + "::" + text);
}

// For subclasses to call before the first show: unless these events are heard, a show ends only by
// giveUpLater().
void MediatedAdsProvider::hearNetwork() {
    auto& ads = Sdk::ads();
    listen(ads.opened, {this, &MediatedAdsProvider::onOpened});
    listen(ads.closed, {this, &MediatedAdsProvider::onClosed});
    listen(ads.rewarded, {this, &MediatedAdsProvider::onRewarded});
    listen(ads.shown, {this, &MediatedAdsProvider::onShown});
    listen(ads.failed, {this, &MediatedAdsProvider::onFailed});
}

void MediatedAdsProvider::showRewardedAds(const std::string& location, Done done) {
    log("ShowRewardedAds at " + location);
    begin(Kind::Rewarded, location, std::move(done));
}

void MediatedAdsProvider::showAds(const std::string& location, Done done) {
    begin(Kind::Interstitial, location, std::move(done));
}

void MediatedAdsProvider::begin(Kind kind, const std::string& location, Done done) {
    // isAwaited() goes by whether there is a callback, so a caller without one still needs an
    // empty function here.
    if (!done) done = [](const AdShowResult&) {};
    if (!isUsable() || isShowing()) return done({location, AdsResult::Failed});
    // A film rewarded before it closed leaves this wait running for a second; it would end the new
    // film as skipped.
    finishWithSkip_.stop();
    auto& show = showOf(kind);
    show.location = location;
    show.done = std::move(done);
    if (kind == Kind::Rewarded) lateReward_ = {};
    patience_ = startSteplet(giveUpLater(kind));
    requestShow(kind, location);
}

void MediatedAdsProvider::finish(Kind kind, AdsResult result, int code, const std::string& description) {
    auto& show = showOf(kind);
    if (!show.isAwaited()) return;
    // Taken out before the call, so that the callback finds this show no longer awaited.
    Done done = std::exchange(show.done, {});
    if (kind == Kind::Rewarded && result != AdsResult::Finished) lateReward_ = done;
    done({show.location, result, code, description});
}

// The end of a film may be lacking though its result has come. In the background no film goes on, and no time counts.
Steplet MediatedAdsProvider::giveUpLater(Kind kind) {
    // Both limits count from here. A film that opens after 5 seconds is given up at 180, not at
    // 185.
    double start = Time::unscaled();
    while (Time::unscaled() - start < (isOnScreen_ ? longestShow : longestStart)) co_yield nullptr;
    bool wasOnScreen = isOnScreen_;
    setOnScreen(false);
    finish(kind, AdsResult::Failed, -1, "No answer");
    if (wasOnScreen) tellClosed(kind);
}

void MediatedAdsProvider::setOnScreen(bool isOnScreen) {
    // Ignores a repeated state, so that each mute is matched by one unmute.
    if (std::exchange(isOnScreen_, isOnScreen) == isOnScreen) return;
    auto& music = AudioManager::instance()->musicController();
    isOnScreen ? music.muteTemporary(this) : music.unmuteTemporary(this);
}

void MediatedAdsProvider::onOpened(Kind kind) {
    setOnScreen(true);
    if (!patience_.isRunning())
        patience_ = startSteplet(giveUpLater(kind)); // it was given up before it began
    (kind == Kind::Rewarded ? rewardedAdOpened : interstitialAdOpened).raise();
}

void MediatedAdsProvider::onClosed(Kind kind) {
    setOnScreen(false);
    patience_.stop();
    tellClosed(kind);
    if (kind == Kind::Interstitial) return;
    log("RewardedVideoAdClosedEvent");
    loadNext(kind);
    finishWithSkip_.stop();
    finishWithSkip_ = startSteplet(waitAndFinishWithSkip());
}

// The network may say only after the end that the player has earned the reward.
Steplet MediatedAdsProvider::waitAndFinishWithSkip() {
    for (double start = Time::unscaled(); Time::unscaled() - start < skipResultTimeout;) co_yield nullptr;
    log("WaitAndFinishWithSkip, skipped");
    finish(Kind::Rewarded, AdsResult::Skipped);
}

void MediatedAdsProvider::onRewarded(const std::string& placement) {
    log("RewardedVideoAdRewardedEvent at " + placement);
    // If the reward comes 1.5 seconds after the end, Skipped was told at 1 second; the same
    // callback now hears Finished.
    if (lateReward_) rewarded_.done = std::exchange(lateReward_, {});
    finish(Kind::Rewarded, AdsResult::Finished);
}

void MediatedAdsProvider::onShown() {
    finish(Kind::Interstitial, AdsResult::Finished);
    loadNext(Kind::Interstitial);
}

void MediatedAdsProvider::onFailed(Kind kind, const AdsSdk::Error& error) {
    setOnScreen(false);
    patience_.stop();
    if (kind == Kind::Rewarded) log("RewardedVideoAdShowFailed, error " + error.description);
    finish(kind, AdsResult::Failed, error.code, error.description);
    loadNext(kind);
}

}
