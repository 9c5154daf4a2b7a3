// Sends stored events to the collector, a batch at a time: every minute, and at once after some of them.
//
// Events go once the collector has taken them. When it refuses a batch again and again, smaller ones find out which event it
// is; one that is refused alone while others are taken is given up.
#pragma once

#include "engine/base/Steplet.h"
#include "net/NetworkRequest.h"
#include "telemetry/collector/BaseEventStorage.h"

namespace game {

class EventSender : public std::enable_shared_from_this<EventSender> {
public:
    static constexpr int defaultTimeoutBetweenSends = 60; // seconds
    static constexpr int defaultEventsInPacket = 500;
    static constexpr double pauseAfterFailedSend = 10; // seconds
    static constexpr int mostRefusals = 3;             // of the same batch

    EventSender(std::string baseUrl, std::shared_ptr<BaseEventStorage> storage, int timeout, int packetSize);
    ~EventSender() { timedSends_.stop(); }
    void start();
    void checkSending(bool force);
    // Writes all that is stored into the folder of reports; for the end of a run that has one.
    void finish();

    int timeoutBetweenSends, eventsInPacket;
    bool immediateSend = false; // each event
    Event<> onSomeEventsSent;

private:
    struct Batch {
        std::vector<int> ids;
        std::string text;
    };

    static Steplet timedCheckSend(std::weak_ptr<EventSender> sender);
    bool isDue(int64_t now) const;
    static Batch makeBatch(const std::vector<StoredEvent>& events, const std::string& deviceId,
                           const std::string& version);
    void send();
    void onAnswer(const std::vector<int>& ids, const NetworkResponse& response);
    void onTaken(const std::vector<int>& ids);
    void onRefused(const std::vector<int>& ids);
    void onSent(bool success);

    const std::string baseUrl_, deviceId_, version_;
    const std::shared_ptr<BaseEventStorage> storage_;
    int64_t lastTimeSent_ = 0;
    bool isSending_ = false;
    Steplet timedSends_;

    // Of the search for an event that the collector refuses.
    int most_ = std::numeric_limits<int>::max(); // events in a batch
    int refusals_ = 0;                           // of this batch
    int after_ = -1;                             // the last one that was put off
    bool areOthersTaken_ = false;                // since the search began
};

}
