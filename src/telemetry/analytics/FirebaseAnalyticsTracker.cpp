/*
 * Forwards chosen game events to Firebase, many of them with the player's gold. Until the gold's
 * data is found, track() only stores what comes; subscribeOnResourceEvents() waits for parameters
 * and player data, sets goldUserData_ and replays the stored events in order. So a set
 * goldUserData_ also means that gameParameters can be read. Changes of gold are reported by a
 * listener of their own.
 */
#include "telemetry/analytics/FirebaseAnalyticsTracker.h"

#include "core/registry/ComponentProvider.h"
#include "core/util/VersionNumbers.h"
#include "data/entities/Resources.h"
#include "dialogue/Events.h"
#include "dialogue/database/QuestModel.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"
#include "engine/device/sdk/Sdk.h"
#include "goods/claims/PlayerWallet.h"
#include "level/Events.h"
#include "telemetry/analytics/FirebaseProvider.h"
#include "ui/Events.h"

namespace game {

DESCRIBE(FirebaseAnalyticsTracker) { d.base<BaseAnalyticsTracker>(); }

namespace {

constexpr const char* currentGold = "current_gold";

// Those that tell how many players look at an event.
const std::map<std::string, std::string> popupMap{
    {"Events/Kites", "streak2"},
    {"Tournaments/CollectTournament/TournamentMain", "t_collect"},
    {"Tournaments/SweetTournament/SweetMainNew", "t_sweet"},
    {"Tournaments/SurfingTournament/SurfingTournamentMain", "t_attempt"},
};

}

void FirebaseAnalyticsTracker::initialize() {
    // The provider must exist before the base class starts, whose steplets reach it through
    // doTrackFG() and storeUserId().
    provider_ = std::make_shared<FirebaseProvider>();
    provider_->init();
    BaseAnalyticsTracker::initialize();
    trackVersionUpdate();
    startSteplet(subscribeOnResourceEvents());
}

void FirebaseAnalyticsTracker::trackVersionUpdate() {
    std::string version = Device::appVersion();
    auto last = versionNumbers(Prefs::getText(lastVersionKey)), current = versionNumbers(version);
    // Only a step upwards is reported. If either text can't be read as a version, nothing is
    // logged.
    if (last && current && *current > *last) provider_->logEvent("version_update", {{"version", version}});
    // Stored on each start, so one update is reported once.
    Prefs::setText(lastVersionKey, version);
    Prefs::save();
}

Steplet FirebaseAnalyticsTracker::subscribeOnResourceEvents() {
    co_yield waitForGameParameters();
    co_yield waitForUserData();
    goldUserData_ = PlayerWallet::of(Resources::goldResourceName);
    if (!goldUserData_) co_return;
    listen(goldUserData_->valueChangedEvent, {this, &FirebaseAnalyticsTracker::onGoldChanged});
    // goldUserData_ is set by now, so track() handles these events instead of storing them again.
    // Their current_gold is the balance at the replay, not when they happened.
    for (auto& event : std::exchange(delayedEvents_, {})) track(event.eventName, event.paramObjects, 0);
}

bool FirebaseAnalyticsTracker::isSwitchedOn() const {
    // Callers must have waited for the game parameters, as gameParameters is null before.
    return gameParameters->data()["FirebaseAnalytics"].getBool("enabled");
}

void FirebaseAnalyticsTracker::track(const std::string& eventName, Texts& paramObjects, int) {
    // The switch can't be asked yet, so events are kept regardless and it decides at the replay.
    if (!goldUserData_) return void(delayedEvents_.push_back({eventName, paramObjects}));
    if (!isSwitchedOn()) return;
    int gold = goldUserData_->value();
    trackLevel(eventName, paramObjects, gold);
    if (eventName == "DeepLink.Used")
        provider_->logEvent("deeplink_used",
                            {{"name", textOf(paramObjects, "deepLink")}, {currentGold, gold}});
    if (eventName == PopupOpened::eventName) {
        std::string name = textOf(paramObjects, "popupName");
        // Popups that aren't in the map are not reported.
        if (auto popup = popupMap.find(name); popup != popupMap.end())
            provider_->logEvent("popup_" + popup->second, {{"name", name}, {currentGold, gold}});
    }
    if (isAdditionalInterestingEvent(eventName)) provider_->logEvent(eventName);
    if (eventName == QuestStateChanged::eventName) trackQuest(paramObjects, gold);
}

void FirebaseAnalyticsTracker::trackLevel(const std::string& eventName, const Texts& paramObjects, int gold) {
    if (auto level = checkLevelCompletion(eventName, paramObjects)) {
        // Winning level 5 of the main season sends level_up, level_end and tutorial_complete;
        // level 1 sends the first two and tutorial_begin.
        for (const char* event : {"level_up", "level_end"})
            provider_->logEvent(event, {{"level", *level}, {currentGold, gold}});
        if (*level == 1) provider_->logEvent("tutorial_begin");
        if (*level == tutorialCompleteLevelNumber) provider_->logEvent("tutorial_complete");
    }
    if (eventName == LevelStarted::eventName) {
        AnalyticsSdk::Parameters parameters{{"level_name", textOf(paramObjects, "lvlTitle")}};
        // A start is reported for any season, and without "level" when neither text holds a
        // number.
        if (auto level = levelNumber(paramObjects)) parameters.emplace_back("level", *level);
        parameters.emplace_back(currentGold, gold);
        provider_->logEvent("level_start", parameters);
    }
}

void FirebaseAnalyticsTracker::trackQuest(const Texts& paramObjects, int gold) {
    std::string name = textOf(paramObjects, "questName");
    auto quest = D::i<AbstractGEManager>()->getModelManager()->getModel<QuestModel>(name);
    if (!quest || textOf(paramObjects, "questState") != "Abandoned") return; // that is: it is over
    // A quest whose location is 0 or less leaves game_day as it was, but is still reported as
    // passed.
    if (quest->location > 0) provider_->setUserProperty("game_day", Text::toText(quest->location));
    provider_->logEvent("quest_passed", {{"quest_name", name}, {currentGold, gold}});
}

void FirebaseAnalyticsTracker::onGoldChanged(int64_t before, int64_t now) {
    if (!isSwitchedOn()) return;
    // The value keeps its sign: from 70 to 100 gold is earned with 30, from 100 to 70 is spent
    // with -30.
    provider_->logEvent(now > before ? "earn_virtual_currency" : "spend_virtual_currency",
                        {{"virtual_currency_name", "gold"}, {"value", now - before}});
}

Steplet FirebaseAnalyticsTracker::doTrackFG(std::string id) {
    // The focus group may be known before the parameters are, and the switch is among them.
    co_yield waitForGameParameters();
    if (isSwitchedOn()) provider_->setUserProperty("fg", id);
}

Steplet FirebaseAnalyticsTracker::storeUserId(std::string userId) {
    // An empty id, which initialize() may pass on before a login, must not reach the provider.
    if (!userId.empty()) provider_->setUserId(userId);
    co_return;
}

void FirebaseAnalyticsTracker::forget() {
    // This comes first, to stop the steplets that could still use the old provider.
    BaseAnalyticsTracker::forget();
    provider_ = std::make_shared<FirebaseProvider>(); // with nothing that waits
    Sdk::analytics(FirebaseProvider::service).stop();
    // A later initialize() then finds no earlier version to compare with.
    Prefs::remove(lastVersionKey);
}

}
