// Hands what happens in the game to the trackers, one of them a frame: in their order, and each sees what those before it
// have added.
//
// They are made once the player has agreed, and are gone as soon as the player takes that back.
#pragma once

#include "telemetry/analytics/IUniversalAnalytics.h"

namespace game {

struct AnalyticsAppEventsSettings {
    bool trackApplicationStart = true; // without it none of them
    bool trackApplicationGoesBackground = true;
    bool trackApplicationBackFromBackground = true;
    static void describe(Describe<AnalyticsAppEventsSettings>&);
};

class UniversalAnalyticsModule : public Scriptlet, public IUniversalAnalytics {
public:
    Ref<SceneNode> usedAnalytics; // a blueprint with the trackers in their order, at most one of a kind
    AnalyticsAppEventsSettings appEventsSettings;

    bool initialized() const { return initialized_; }
    Ref<BaseAnalyticsTracker> getTracker(Analytics analytics) const; // null when there is none

    void trackEvent(const std::string& eventName, Texts paramValues,
                    const std::vector<Analytics>& analyticsList = {}) override;
    void trackPurchase(const Texts& parameters, bool validated) override;

    void onCreate() override;
    void onPause(bool paused) override;
    void onQuit() override;
    static void describe(Describe<UniversalAnalyticsModule>&);

private:
    Steplet doInit();
    void onConsent(bool isGiven);
    void initializeAnalytics();
    void trackAppStart();

    struct Delivery {
        std::string eventName;
        Texts paramValues;
        std::deque<Ref<BaseAnalyticsTracker>> trackers = {}; // that don't know it yet
    };
    static void tellNext(Delivery& event);
    Steplet doTrackEvent(std::shared_ptr<Delivery> event);
    void tellAllNow(); // there may be no next frame

    Ref<SceneNode> trackers_;
    std::vector<Ref<BaseAnalyticsTracker>> initializedAnalytics_;
    std::vector<std::shared_ptr<Delivery>> underway_; // in their order
    bool initialized_ = false;
    bool started_ = false;   // and told so
    bool hasAdders_ = false; // events carry what the player has
};

}
