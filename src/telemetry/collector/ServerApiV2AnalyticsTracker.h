// Reports to the game's own collector: keeps each event on the device, with what is known of the session, and has it sent.
//
// Without a collector, and without a folder for reports, nothing is kept.
#pragma once

#include "data/entities/ILevelManager.h"
#include "telemetry/analytics/BaseAnalyticsTracker.h"

namespace game {

class EventSender;
class FileEventStorage;
class FpsTracker;

class ServerApiV2AnalyticsTracker : public BaseAnalyticsTracker {
public:
    static constexpr const char* eventLogFilePath = "apiv2_events.log";

    std::vector<std::string> forbiddenEvents; // never kept
    std::vector<std::string> forceSendAfter;  // sent at once
    bool logEventsToFile = false;

    Analytics typeAnalytics() const override { return Analytics::ServerApiV2; }
    void initialize() override;
    void track(const std::string& eventName, Texts& paramObjects, int optionalValue) override;
    void trackPurchase(const Texts& parameters, bool validated) override;
    void forget() override;
    void onQuit() override;
    static void describe(Describe<ServerApiV2AnalyticsTracker>&);

private:
    Steplet initSender();
    void updateSenderParameters();
    void updateImmediateSend();
    void addMoreParameters(Texts& parameters);
    static void addDeviceParameters(Texts& parameters);
    void store(const std::string& name, const Texts& parameters, bool forceSend);

    std::shared_ptr<FileEventStorage> storage_; // null: nothing is kept
    std::shared_ptr<EventSender> sender_;
    std::shared_ptr<ILevelManager> levelManager_;
    Ref<FpsTracker> fpsTracker_;
    int immediateSendLevel_ = 0, enabledFromLevel_ = 0;
    // Of the last event: the collector takes each one of a session once. It counts on when the player has said no meanwhile.
    static inline int number_ = 0;
};

}
