/*
 * Makes the trackers from a blueprint while the player's consent holds, and passes events and
 * purchases on to them. onCreate() starts doInit(), which listens for changes of the consent and
 * applies the current one. trackEvent() puts a Delivery into underway_ and starts a steplet that
 * works through its queue of trackers. When the game is paused or quits, tellAllNow() empties the
 * same queues at once, so a steplet may wake up to find its queue empty.
 */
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
    stopAllSteplets();
    underway_.clear();
    // The member is emptied before the first forget(), so an event raised from within one finds no
    // tracker.
    for (auto& tracker : std::exchange(initializedAnalytics_, {})) guarded([&] { tracker->forget(); });
    destroy(trackers_);
    // Keeps onPause() silent until trackAppStart() has run again.
    started_ = false;
}

void UniversalAnalyticsModule::initializeAnalytics() {
    if (!usedAnalytics) return;
    // Nothing here removes the processors when the trackers go, so a second consent must not add
    // them again.
    if (auto events = D::i<GameEventManager>(); !std::exchange(hasAdders_, true)) {
        events->registerEventProcessor(std::make_shared<EventAnalyticsDataAdder>());
        events->registerEventProcessor(std::make_shared<EventAnalyticsLevelAdder>());
        events->registerEventProcessor(std::make_shared<EventAnalyticsTargetPopupAdder>());
    }
    trackers_ = instantiate(usedAnalytics, node());
    for (auto& tracker : trackers_->allInChildren<BaseAnalyticsTracker>()) {
        // getTracker() knows the trackers initialized so far, so the second one of a kind is
        // caught here, before its own initialize().
        if (getTracker(tracker->typeAnalytics())) throw Error("two trackers for one service");
        guarded([&] {
            tracker->initialize();
            // Reached only if initialize() didn't throw; a tracker that failed gets no events.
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
    // Comes after the suspend event is queued, so that one is delivered too.
    if (paused) tellAllNow();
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
    // The receivers are fixed here: with an empty list all initialized trackers, otherwise the
    // listed kinds, without those that have no tracker.
    Delivery event{eventName, std::move(paramValues)};
    if (analyticsList.empty())
        event.trackers.assign(initializedAnalytics_.begin(), initializedAnalytics_.end());
    for (Analytics analytics : analyticsList)
        if (auto tracker = getTracker(analytics)) event.trackers.push_back(tracker);
    if (event.trackers.empty()) return;
    underway_.push_back(std::make_shared<Delivery>(std::move(event)));
    startSteplet(doTrackEvent(underway_.back()));
}

void UniversalAnalyticsModule::tellNext(Delivery& event) {
    auto tracker = event.trackers.front();
    // Taken off before track() runs, so a tracker that throws isn't told the same event again.
    event.trackers.pop_front();
    if (tracker) guarded([&] { tracker->track(event.eventName, event.paramValues, 0); });
}

Steplet UniversalAnalyticsModule::doTrackEvent(std::shared_ptr<Delivery> event) {
    // Two trackers take two rounds with a yield after each, and the event leaves underway_ after
    // the second yield. If tellAllNow() came in between, the loop ends at once and the erase finds
    // nothing.
    for (; !event->trackers.empty(); co_yield nullptr) tellNext(*event);
    std::erase(underway_, event);
}

void UniversalAnalyticsModule::tellAllNow() {
    for (auto& event : std::exchange(underway_, {}))
        while (!event->trackers.empty()) tellNext(*event);
}

void UniversalAnalyticsModule::onQuit() { tellAllNow(); }

void UniversalAnalyticsModule::trackPurchase(const Texts& parameters, bool validated) {
    // Purchases aren't queued: the trackers are told within this call.
    for (auto& tracker : initializedAnalytics_)
        guarded([&] { tracker->trackPurchase(parameters, validated); });
}

}
