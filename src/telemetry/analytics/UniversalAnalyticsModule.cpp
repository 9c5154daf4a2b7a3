#include "telemetry/analytics/UniversalAnalyticsModule.h"

#include "core/eventbus/GameEventManager.h"
#include "core/ports/IPlayerConsent.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Guard.h"
#include "engine/device/sdk/Sdk.h"
#include "telemetry/analytics/EventAnalyticsAdders.h"

namespace game {

DESCRIBE(AnalyticsAppEventsSettings) {
    using S = AnalyticsAppEventsSettings;
    d.field("trackApplicationStart", &S::trackApplicationStart);
    d.field("trackApplicationGoesBackground", &S::trackApplicationGoesBackground);
    d.field("trackApplicationBackFromBackground", &S::trackApplicationBackFromBackground);
}
DESCRIBE(UniversalAnalyticsModule) {
    d.base<Scriptlet>();
    d.field("usedAnalytics", &UniversalAnalyticsModule::usedAnalytics);
    d.field("appEventsSettings", &UniversalAnalyticsModule::appEventsSettings);
}

static const BaseAnalyticsTracker::Texts activity{{"Category", "Activity"}, {"Action", "AppStarted"}};

void UniversalAnalyticsModule::onCreate() {
    ComponentProvider::registerComponent<UniversalAnalyticsModule>(this);
    startSteplet(doInit());
}

Steplet UniversalAnalyticsModule::doInit() {
    co_yield nullptr;
    initialized_ = true;
    auto consent = D::i<IPlayerConsent>();
    consent->changed.add({this, &UniversalAnalyticsModule::onConsent});
    onConsent(consent->isGiven());
}

void UniversalAnalyticsModule::onConsent(bool isGiven) {
    if (isGiven) {
        initializeAnalytics();
        trackAppStart();
        return;
    }
    stopAllSteplets(); // events on their way
    for (auto& tracker : std::exchange(initializedAnalytics_, {})) guarded([&] { tracker->forget(); });
    destroy(trackers_);
    started_ = false;
}

void UniversalAnalyticsModule::initializeAnalytics() {
    if (!usedAnalytics) return;
    if (auto events = D::i<GameEventManager>(); !std::exchange(hasAdders_, true)) {
        events->registerEventProcessor(std::make_shared<EventAnalyticsDataAdder>());
        events->registerEventProcessor(std::make_shared<EventAnalyticsLevelAdder>());
        events->registerEventProcessor(std::make_shared<EventAnalyticsTargetPopupAdder>());
    }
    trackers_ = instantiate(usedAnalytics, node());
    for (auto& tracker : trackers_->allInChildren<BaseAnalyticsTracker>()) {
        if (getTracker(tracker->typeAnalytics())) throw Error("two trackers for one service");
        guarded([&] {
            tracker->initialize();
            initializedAnalytics_.push_back(tracker);
        });
    }
}

void UniversalAnalyticsModule::trackAppStart() {
    if (!appEventsSettings.trackApplicationStart) return;
    Texts parameters = activity;
    // A message that the player has touched names its batch.
    if (auto batch = Sdk::identity().launchExtra("batch_id"); !batch.empty())
        parameters["pushBatchId"] = batch;
    trackEvent("App Started", parameters);
    started_ = true;
}

void UniversalAnalyticsModule::onPause(bool paused) {
    if (!started_) return;
    if (paused && appEventsSettings.trackApplicationGoesBackground) trackEvent("App Suspend", activity);
    if (!paused && appEventsSettings.trackApplicationBackFromBackground)
        trackEvent("App Back from Suspend", activity, {Analytics::Google});
}

Ref<BaseAnalyticsTracker> UniversalAnalyticsModule::getTracker(Analytics analytics) const {
    for (auto& tracker : initializedAnalytics_)
        if (tracker->typeAnalytics() == analytics) return tracker;
    return {};
}

void UniversalAnalyticsModule::trackEvent(const std::string& eventName, Texts paramValues,
                                          const std::vector<Analytics>& analyticsList) {
    if (!initializedAnalytics_.empty())
        startSteplet(doTrackEvent(eventName, std::move(paramValues), analyticsList));
}

Steplet UniversalAnalyticsModule::doTrackEvent(std::string eventName, Texts paramValues,
                                               std::vector<Analytics> analyticsList) {
    std::vector<Ref<BaseAnalyticsTracker>> trackers;
    if (analyticsList.empty()) trackers = initializedAnalytics_;
    for (Analytics analytics : analyticsList)
        if (auto tracker = getTracker(analytics)) trackers.push_back(tracker);
    for (auto& tracker : trackers) {
        if (tracker) guarded([&] { tracker->track(eventName, paramValues, 0); });
        co_yield nullptr;
    }
}

void UniversalAnalyticsModule::trackPurchase(const Texts& parameters, bool validated) {
    for (auto& tracker : initializedAnalytics_)
        guarded([&] { tracker->trackPurchase(parameters, validated); });
}

}
