// Reports to the app-analytics service a few moments of the game, each with the gold that the player has: levels, lessons,
// links, tournaments, quests; and what is earned and spent.
//
// The parameter "FirebaseAnalytics" → "enabled" switches it on.
#pragma once

#include "data/resources/ResourceUserData.h"
#include "telemetry/analytics/BaseAnalyticsTracker.h"

namespace game {

class FirebaseProvider;

class FirebaseAnalyticsTracker : public BaseAnalyticsTracker {
public:
    // Of the game, when it was last begun.
    static constexpr const char* lastVersionKey = "firebase_last_version";

    Analytics typeAnalytics() const override { return Analytics::Firebase; }
    void initialize() override;
    void track(const std::string& eventName, Texts& paramObjects, int optionalValue) override;
    void trackPurchase(const Texts&, bool) override {} // others tell of those
    void forget() override;
    static void describe(Describe<FirebaseAnalyticsTracker>&);

protected:
    Steplet doTrackFG(std::string id) override;
    Steplet storeUserId(std::string userId) override;

private:
    struct DelayedTrackEvent {
        std::string eventName;
        Texts paramObjects;
    };

    Steplet subscribeOnResourceEvents();
    bool isSwitchedOn() const;
    void trackVersionUpdate();
    void trackLevel(const std::string& eventName, const Texts& paramObjects, int gold);
    void trackQuest(const Texts& paramObjects, int gold);
    void onGoldChanged(int64_t before, int64_t now);

    std::shared_ptr<FirebaseProvider> provider_;
    std::shared_ptr<ResourceUserData> goldUserData_; // null until all is loaded; what happens before waits
    std::vector<DelayedTrackEvent> delayedEvents_;
};

}
