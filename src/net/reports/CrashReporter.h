// Tells the makers of the game what went wrong, and nobody who the player is.
//
// Each exception that is logged becomes a report at once, with the last 200 messages of the log; at most one a minute. So
// does a main thread that stood still. What ended the program is reported by the next start. Without a server, or when it
// can't be reached, the report stays in the player's folder.
#pragma once

#include "engine/base/BlackBox.h"
#include "engine/base/Steplet.h"
#include "net/reports/CrashReporterMessage.h"

namespace game {

class CrashReporter : public std::enable_shared_from_this<CrashReporter> {
public:
    using Message = CrashReporterMessage::Message;

    static constexpr int sendThreshold = 60; // seconds between two reports from players and developers
    static constexpr size_t logQueueMaxSize = 200;
    static constexpr const char* lastReportFileName = "last_crash_report.txt";

    CrashReporter(std::string serverUrl, CrashReporterMessage::Source source)
        : serverUrl_(std::move(serverUrl)), source_(std::move(source)) {}
    ~CrashReporter();
    void init(); // listens from now on

    void addMessage(Message message);             // from any thread
    void reportLastRun();                         // once, when the player plays
    bool hasFailed() const { return hasFailed_; } // an exception was survived, or the last run has crashed

private:
    void onLog(const std::string& message, const std::string& stack, LogType level);
    void processMessage(const Message& message);
    static Steplet reportRecord(std::string serverUrl, CrashReporterMessage::Source source,
                                std::optional<BlackBox::Record> record);
    // Over once the report has arrived, or lies in the player's folder.
    static Steplet sendReport(std::string serverUrl, CrashReporterMessage report);
    static Steplet askWatchdog(std::weak_ptr<CrashReporter> reporter);

    const std::string serverUrl_;
    const CrashReporterMessage::Source source_;
    Action<std::string, std::string, LogType> listener_;
    std::mutex mutex_;
    std::deque<Message> messageQueue_; // oldest first
    int64_t lastReportSent_ = 0;
    bool hasFailed_ = false;
    Steplet watch_;
};

}
