/*
 * Turns logged exceptions, stalls of the main thread and the record of a broken run into reports,
 * and posts them. Log messages pass through onLog() and addMessage() into the BlackBox and into
 * messageQueue_, which mutex_ guards. An exception goes on to processMessage(), which copies the
 * queue, has the stacks named in a task and starts sendReport(). askWatchdog() feeds stalls into
 * the same path, while reportLastRun() builds its report from the file. init() needs a reporter
 * that a shared_ptr owns, since the watchdog's steplet holds it weakly.
 */
#include "net/reports/CrashReporter.h"

#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/ports/IPlayerConsent.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/DeviceIDHelper.h"
#include "core/steplets/AppStateListener.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/HardTaskManager.h"
#include "core/steplets/StepletRunner.h"
#include "core/steplets/TimeUtils.h"
#include "engine/base/Calls.h"
#include "engine/base/PrivateTexts.h"
#include "engine/device/Device.h"
#include "engine/device/sdk/Sdk.h"
#include "engine/libs/Web.h"

#include <pwd.h>
#include <unistd.h>

namespace game {

namespace {

constexpr const char *thisRun = "this_run", *brokenRun = "broken_run"; // files of the BlackBox

std::string timeOfDay(DateTime time) { return toText(time, "HH:mm:ss"); }

void startWatchdog() {
    if (Sdk::watchdog().isNeeded) Sdk::watchdog().start();
}

void hideWhoPlays() {
    PrivateTexts::add(DeviceIDHelper::get());
    // Folders are named after people.
    PrivateTexts::add(Device::dataFolder().string());
    if (const char* home = std::getenv("HOME")) PrivateTexts::add(home);
    if (const passwd* user = getpwuid(getuid())) {
        PrivateTexts::add(user->pw_dir);
        // The slash keeps a short name from being found inside ordinary words: for the user "max",
        // "/max" is hidden, but "maximum" stays.
        PrivateTexts::add("/" + std::string(user->pw_name));
    }
}

}

void CrashReporter::init() {
    // Comes before the listeners, because addMessage() can only remove texts that are already
    // known.
    hideWhoPlays();
    BlackBox::open(FileUtils::getSandBoxPathToFile(thisRun), FileUtils::getSandBoxPathToFile(brokenRun),
                   source_.codeVersion);
    // Kept in a field, as the destructor has to remove the same action from both logs.
    listener_ = {this, &CrashReporter::onLog};
    Log::received.add(listener_);
    DebugConsole::logMessageReceivedThreaded.add(listener_);
    // A paused app may let its main thread rest, which the watchdog would take for a stall.
    if (auto state = D::i<AppStateListener>())
        state->onApplicationPauseEvent.add(
            {this, [](bool isPaused) { isPaused ? Sdk::watchdog().stop() : startWatchdog(); }});
    startWatchdog();
    watch_ = StepletRunner::immortalInstance()->runSteplet(askWatchdog(weak_from_this()));
}

// The listeners go first, so that no new message is on its way to the BlackBox when it is closed.
CrashReporter::~CrashReporter() {
    Log::received.remove(listener_);
    DebugConsole::logMessageReceivedThreaded.remove(listener_);
    watch_.stop();
    Sdk::watchdog().stop();
    BlackBox::close();
}

void CrashReporter::onLog(const std::string& message, const std::string& stack, LogType level) {
    if (level != LogType::Assert)
        addMessage({message, stack, level, timeOfDay(DateTimeProvider::utcNow()), {}});
}

void CrashReporter::addMessage(Message message) {
    // Done before the text is stored anywhere. The stack is left as it is here;
    // CrashReporterMessage::toString() cleans it with the whole report.
    message.message = PrivateTexts::remove(message.message);
    BlackBox::addLine(message.time + " " + message.message);
    // Posted instead of called: lastReportSent_ and hasFailed_ aren't guarded by mutex_, so the
    // logging thread must not touch them.
    if (message.level == LogType::Exception)
        Workers::post({this, [this, message] { processMessage(message); }});
    std::lock_guard lock(mutex_);
    // The oldest message makes room, so the queue never grows beyond logQueueMaxSize.
    if (messageQueue_.size() == logQueueMaxSize) messageQueue_.pop_front();
    messageQueue_.push_back(std::move(message));
}

void CrashReporter::processMessage(const Message& message) {
    // Set before the limit is checked, so that hasFailed() also knows of exceptions that send no
    // report.
    hasFailed_ = true;
    int64_t now = TimeUtils::getUnixTimeStamp();
    // After a report at second 1000, an exception at 1059 is passed over and one at 1060 is sent.
    if (now - lastReportSent_ < sendThreshold) return;
    lastReportSent_ = now;
    std::vector<Message> logs;
    {
        std::lock_guard lock(mutex_);
        logs.assign(messageQueue_.begin(), messageQueue_.end());
    }
    // The exception travels as the last element, so that one task names all the stacks; the
    // receiver takes it off again.
    logs.push_back(message);
    HardTaskManager::runHardTask(
        [logs = std::move(logs)]() mutable {
            for (Message& one : logs) one.stacktrace = Calls::names(one.stacktrace);
            return std::move(logs);
        },
        {this, [this](std::vector<Message> logs) {
             Message message = std::move(logs.back());
             logs.pop_back();
             StepletRunner::immortalInstance()->runSteplet(
                 sendReport(serverUrl_, {source_, std::move(message), std::move(logs)}));
         }});
}

void CrashReporter::reportLastRun() {
    auto file = FileUtils::getSandBoxPathToFile(brokenRun);
    if (FileWriter::exists(file))
        HardTaskManager::runHardTask([file] { return BlackBox::read(file); },
                                     {this, [this](const std::optional<BlackBox::Record>& record) {
                                          // Without a record an earlier failure of this run still
                                          // counts, hence the "or".
                                          hasFailed_ |= record.has_value();
                                          StepletRunner::immortalInstance()->runSteplet(
                                              reportRecord(serverUrl_, source_, record));
                                      }});
}

// Static and with its own copies, so it can go on when the reporter is gone. Without a record it
// only deletes the file.
Steplet CrashReporter::reportRecord(std::string serverUrl, CrashReporterMessage::Source source,
                                    std::optional<BlackBox::Record> record) {
    if (record) {
        std::vector<Message> logs;
        // The time stays empty because addMessage() has already written it into the line.
        for (auto& line : record->lines) logs.push_back({line, {}, LogType::Log, {}, {}});
        // The run that broke may have been of another version than this one.
        source.codeVersion = record->version;
        std::string time = timeOfDay(TimeUtils::unixTimeStamp2DateTime(record->time));
        Message message{record->cause, record->stack, LogType::Exception, time, {}};
        co_yield sendReport(serverUrl, {source, message, logs});
    }
    // Deleted only after sendReport() is over: if the program ends before that, the file is still
    // there for the next start.
    FileWriter::deleteFile(FileUtils::getSandBoxPathToFile(brokenRun));
}

Steplet CrashReporter::sendReport(std::string serverUrl, CrashReporterMessage report) {
    // Looked up anew in each round. As long as the consent is due the report waits; without such a
    // component it goes out at once.
    while (auto consent = D::i<IPlayerConsent>()) { // a report tells devices apart
        if (!consent->isDue()) break;
        co_yield nullptr;
    }
    // Stays the reason if there is no address; otherwise the error text of the last request
    // replaces it, and an empty one means success.
    std::string failure = "there is no server for them";
    if (!serverUrl.empty()) {
        auto post = [&](std::string text) {
            return Web::request("POST", serverUrl + "/api/1/item/").field("payload", std::move(text)).send();
        };
        WebRequest request = post(report.toString());
        co_yield request;
        // 413 is HTTP's answer to a body that is too large. The short form is tried once.
        if (request.status() == 413) {
            request = post(report.toShortString());
            co_yield request;
        }
        failure = request.errorText();
    }
    if (failure.empty()) co_return;
    // No error: it would be reported in turn.
    DebugConsole::log("The crash report stays in " + std::string(lastReportFileName) + ": " + failure,
                      LogType::Warning);
    // The full form is kept, even if the short one was sent last.
    FileWriter::write(FileUtils::getSandBoxPathToFile(lastReportFileName), report.toString());
}

// Holds the reporter only within a round, so that this endless loop doesn't keep it alive.
Steplet CrashReporter::askWatchdog(std::weak_ptr<CrashReporter> reporter) {
    for (;;) {
        co_yield RealSeconds{1};
        std::string report = Sdk::watchdog().report();
        auto self = reporter.lock();
        if (report.empty() || !self) continue;
        DebugConsole::log("ANRSupervisor: possible ANR detected");
        std::string stack = JSONNode::parse(report)["stack"].value();
        // As an exception it takes the same way as a logged one, with the same limit of one report
        // a minute.
        self->addMessage({"Possible ANR detected", stack, LogType::Exception,
                          timeOfDay(DateTimeProvider::utcNow()), report});
    }
}

}
