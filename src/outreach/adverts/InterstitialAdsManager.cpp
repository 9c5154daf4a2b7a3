/*
 * Decides when an interstitial film may run, and runs one at a time. Two roads lead to show: a
 * timer set to the hard timeout, and the return from a level to the lobby, which asks for the soft
 * timeout or, if the log-in switched that off, for the validators. show waits for talks to end,
 * checks the limits and lets play run while the loading screen holds. lastShow_ and isShowing_ tie
 * these together, and after a film updateTimer counts anew.
 */
#include "outreach/adverts/InterstitialAdsManager.h"

#include "app/scenes/LoadingScreen.h"
#include "app/scenes/SceneLoaderManager.h"
#include "core/json/JSON.h"
#include "core/ports/IAuthorizationServerApi.h"
#include "core/ports/IDialogueController.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "data/parameters/GameParameters.h"
#include "goods/adverts/AdvertisementManager.h"
#include "lobby/scenarios/Visit.h"

namespace game {

DESCRIBE(InterstitialAdsManager) {
    d.base<Scriptlet>();
    d.field("interstitialAdsValidators", &InterstitialAdsManager::interstitialAdsValidators);
}

static GameParametersCollection settings() { return D::i<GameParameters>()->data()["ads"]["interstitials"]; }
static std::string timedLocation() { return settings().getString("location", "Timed"); }

void InterstitialAdsManager::onCreate() {
    ComponentProvider::registerComponent<InterstitialAdsManager>(this);
    // The start counts like a film, so that none comes straight away.
    lastShow_ = DateTimeProvider::now();
    for (auto& rules : interstitialAdsValidators) rules->init();
    auto scenes = SceneLoaderManager::instance();
    scenes->sceneLoadStart.add({this, &InterstitialAdsManager::onSceneLoadStart});
    scenes->sceneReadyToShow.add({this, &InterstitialAdsManager::onSceneReadyToShow});
    startSteplet(start());
}

// The order matters: updateTimer uses the profile and the parameters without asking whether they
// are there, so it listens to the profile's updates only after both are loaded.
Steplet InterstitialAdsManager::start() {
    timer_ = PauseOnPauseTimer::createTimer();
    timer_->node()->setParent(node());
    timer_->timeOutEvent().add({this, &InterstitialAdsManager::updateTimer});
    std::shared_ptr<IAuthorizationServerApi> session;
    while (!(session = serverApi<IAuthorizationServerApi>())) co_yield nullptr;
    session->loginSuccessCompletedEvent().add({this, &InterstitialAdsManager::onLogin});
    auto profile = UserProfileController::instance();
    for (; !profile || !profile->isInitialized(); profile = UserProfileController::instance())
        co_yield nullptr;
    auto parameters = D::i<GameParameters>();
    for (; !parameters || !parameters->isLoaded(); parameters = D::i<GameParameters>()) co_yield nullptr;
    auto isPlaying = [] {
        auto scene = SceneLoaderManager::activeSceneType();
        return scene == SceneType::InGame || scene == SceneType::Lobby;
    };
    while (!isPlaying()) co_yield nullptr;
    listen(profile->dataUpdated(), {this, &InterstitialAdsManager::updateTimer});
    updateTimer();
}

void InterstitialAdsManager::onLogin(const JSONNode& answer) {
    // An answer without this value leaves the former one, which is true at first.
    if (!JSON::isNull(answer, "showNewInterstitials"))
        allowInterstitials_ = answer["showNewInterstitials"].asBool();
}

double InterstitialAdsManager::secondsSinceLastAds() const {
    auto profile = AdHistory::profile();
    double last = profile ? AdHistory::youngest(profile->advertisementModels()) : AdHistory::never;
    return std::min(last, AdHistory::secondsSince(lastShow_));
}

bool InterstitialAdsManager::hasShownAny() const {
    auto profile = AdHistory::profile();
    return profile && AdHistory::count(profile->advertisementModels(), AdHistory::never, timedLocation()) > 0;
}

double InterstitialAdsManager::sessionAge() {
    auto profile = AdHistory::profile();
    auto sessions = profile ? profile->sessionModels() : std::vector<UserSessionModel>();
    // Without a session the age is 0, which holds back a film at a level's end as long as the soft
    // timeout is above 0.
    return sessions.empty() ? 0 : AdHistory::secondsSince(sessions.back().startTime);
}

void InterstitialAdsManager::updateTimer() {
    timer_->endCount();
    auto profile = AdHistory::profile();
    if (profile->sessionModels().empty() || isShowing_) return;
    // Rounded down, so that the timer isn't set too short: a film 29.6 seconds ago in a session of
    // 200 gives 29, and of 70 seconds 41 remain.
    double elapsed = std::floor(std::min(secondsSinceLastAds(), sessionAge()));
    double remaining = settings().getInt("hardTimeout", 70) - elapsed;
    if (remaining > 0)
        timer_->beginCount(remaining);
    else if (allowInterstitials_)
        startSteplet(show(timedLocation()));
}

void InterstitialAdsManager::onSceneLoadStart() {
    // Once the new scene is ready the active type is no longer that of the scene being left, so it
    // is noted now.
    comesFromLevel_ = SceneLoaderManager::activeSceneType() == SceneType::InGame;
}

void InterstitialAdsManager::onSceneReadyToShow() {
    if (std::exchange(comesFromLevel_, false) && SceneLoaderManager::activeSceneType() == SceneType::Lobby)
        onLevelFinish();
}

void InterstitialAdsManager::onLevelFinish() {
    auto parameters = D::i<GameParameters>();
    if (!parameters || !parameters->isLoaded()) return;
    if (!allowInterstitials_) {
        for (auto& rules : interstitialAdsValidators) {
            rules->validate();
            if (!rules->isValid()) return;
        }
        if (!interstitialAdsValidators.empty())
            startSteplet(show(interstitialAdsValidators.front()->location));
    } else if (std::min(secondsSinceLastAds(), sessionAge()) >= settings().getInt("softTimeout", 50)) {
        // By default 50 seconds are enough here, where the timer asks for 70. It is stopped so
        // that it doesn't start a second attempt meanwhile.
        timer_->endCount();
        startSteplet(show(timedLocation()));
    }
}

bool InterstitialAdsManager::isAllowedNow(const std::string& location) const {
    auto profile = AdHistory::profile();
    auto adverts = D::i<AdvertisementManager>();
    if (!profile || !adverts || !adverts->isInterstitialAdAvailable(location)) return false;
    auto limits = settings();
    // The default of 604800 seconds means 7 days without these films after a purchase.
    if (AdHistory::secondsSince(profile->lastPurchaseDateTime()) <=
        limits.getInt("lastPurchaseInSecond", 604800))
        return false;
    // By default one film in 240 seconds at this location: with one seen 100 seconds ago, 1 < 1 is
    // false.
    return AdHistory::count(profile->advertisementModels(), limits.getInt("showIntervalInSecond", 240),
                            location) < limits.getInt("maxShowCountInInterval", 1);
}

Steplet InterstitialAdsManager::show(std::string location) {
    auto people = D::i<IDialogueController>();
    while (people && people->isConversationActive()) co_yield nullptr;
    if (isShowing_) co_return; // another attempt waited, too
    // Set before the limits are checked, so a refused attempt also starts the count of seconds
    // again.
    lastShow_ = DateTimeProvider::now();
    if (!isAllowedNow(location)) co_return;
    isShowing_ = true;
    co_yield LoadingScreen::holdDuring(play(location));
    updateTimer();
}

Steplet InterstitialAdsManager::play(std::string location) {
    auto adverts = D::i<AdvertisementManager>();
    adverts->showAds(location, {});
    while (adverts->isShowing()) co_yield nullptr;
    // Cleared before show calls updateTimer, which returns at once while a film is showing. The
    // time is set again below, so the pause runs from the film's end.
    isShowing_ = false;
    lastShow_ = DateTimeProvider::now();
    Visit::instance()->countWindow();
}

}
