// Hears every event of the game and hands it on to the analytics, with its arguments as texts.
#pragma once

#include "core/eventbus/GameEventManager.h"
#include "telemetry/analytics/IUniversalAnalytics.h"

namespace game {

class UniversalAnalyticsController : public Scriptlet, public IGameEventObserver {
public:
    static constexpr const char* doNotTrack = "DoNotTrack"; // an argument: yes, and nobody hears of the event

    void onStart() override;
    void onNext(const std::string& eventId, const std::shared_ptr<GameEventsArgs>& gameEventArgs) override;
    static void describe(Describe<UniversalAnalyticsController>&);

private:
    static void successPurchaseTracking(IUniversalAnalytics& analytics, const std::string& eventId,
                                        const GameEventsArgs& eventArgs);
};

}
