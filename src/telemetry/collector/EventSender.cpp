/*
 * Takes stored events in batches, posts them as JSON and deletes them from the storage once they
 * are accepted. checkSending() decides whether a batch may go, send() builds it in a hard task,
 * and the answer leads through onTaken() or onRefused() to onSent(), which alone clears
 * isSending_. So one batch is on its way at a time, and a new path out of send() must end in
 * onSent() too, or nothing is sent any more. With a reports folder, batches are appended to a file
 * there instead.
 */
#include "telemetry/collector/EventSender.h"

#include "core/files/FileWriter.h"
#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "core/settings/DeviceIDHelper.h"
#include "core/steplets/HardTaskManager.h"
#include "core/steplets/StepletRunner.h"
#include "core/steplets/TimeUtils.h"
#include "core/util/StringTools.h"
#include "engine/device/Device.h"
#include "telemetry/ReportsFolder.h"

namespace game {

static std::string quoted(const std::string& text) { return '"' + JSONNode(text).toString() + '"'; }

EventSender::EventSender(std::string baseUrl, std::shared_ptr<BaseEventStorage> storage, int timeout,
                         int packetSize)
    : timeoutBetweenSends(timeout), eventsInPacket(packetSize), baseUrl_(std::move(baseUrl)),
      deviceId_(DeviceIDHelper::getAnonymous()), version_(Device::appVersion()),
      storage_(std::move(storage)) {}

// Needs a shared_ptr that already owns the sender, as weak_from_this() gives an empty pointer
// otherwise and the timer would end at once.
void EventSender::start() {
    storage_->eventCountChanged.add({this, &EventSender::checkSending});
    checkSending(false);
    timedSends_ = StepletRunner::immortalInstance()->runSteplet(timedCheckSend(weak_from_this()));
}

Steplet EventSender::timedCheckSend(std::weak_ptr<EventSender> weak) {
    for (;;) {
        int64_t wait;
        {
            // The strong reference ends with this block, before the yield, so the waiting steplet
            // doesn't keep the sender alive.
            auto sender = weak.lock();
            if (!sender) co_return;
            wait = sender->lastTimeSent_ + sender->timeoutBetweenSends - TimeUtils::getUnixTimeStamp();
            if (wait < 1) sender->checkSending(false);
            // With a timeout of 60 and a last send at 100, the time 130 gives a wait of 30. A
            // clock set back to 20 would give 140, which is cut to 60.
            if (wait < 1 || wait > sender->timeoutBetweenSends) wait = sender->timeoutBetweenSends;
        }
        co_yield RealSeconds{double(wait)};
    }
}

// A clock that was set back holds nothing up.
bool EventSender::isDue(int64_t now) const {
    return now < lastTimeSent_ || now - lastTimeSent_ > timeoutBetweenSends;
}

// Force skips the waiting time, but neither a batch under way nor an empty storage.
void EventSender::checkSending(bool force) {
    if (isSending_ || storage_->storedEventsCount() == 0) return;
    int64_t now = TimeUtils::getUnixTimeStamp();
    if (!force && !immediateSend && !isDue(now)) return;
    isSending_ = true;
    // Set when the attempt begins, so a failed one also counts for the waiting time.
    lastTimeSent_ = now;
    send();
}

EventSender::Batch EventSender::makeBatch(const std::vector<StoredEvent>& events, const std::string& deviceId,
                                          const std::string& version) {
    Batch batch;
    batch.text = "{ \"device_id\":" + quoted(deviceId) + ",\"version\":" + quoted(version) + ",\"events\":[";
    const char* separator = "";
    for (const StoredEvent& event : events) {
        // Events that don't validate are left out of the text but keep their id here, so they are
        // deleted along with the batch.
        batch.ids.push_back(event.id);
        if (!event.validate()) continue;
        batch.text += separator;
        batch.text += "{\"name\":" + quoted(event.name) + ",\"timestamp\":" + quoted(event.datetime) +
                      ",\"args\":" + event.argsJson + "}";
        separator = ",";
    }
    batch.text += "]}";
    return batch;
}

void EventSender::send() {
    struct Sent { // a megabyte, which is handed on
        Batch batch;
        Bytes form = {};
    };
    // The hard task gets copies of what it needs and shares the storage, so it doesn't touch the
    // sender's members.
    auto build = [storage = storage_, amount = std::min(most_, eventsInPacket), after = after_,
                  id = deviceId_, version = version_] {
        auto sent = std::make_shared<Sent>(makeBatch(storage->getEvents(amount, after), id, version));
        std::string form =
            StringTools::escapeAndSerialize({{"_method", "POST"}, {"data", sent->batch.text}}, false);
        sent->form.assign(form.begin(), form.end());
        return sent;
    };
    HardTaskManager::runHardTask(
        build, {this, [this](const std::shared_ptr<Sent>& sent) {
                    if (sent->batch.ids.empty()) { // all of them are put off
                        after_ = -1;
                        return onSent(false);
                    }
                    if (!ReportsFolder::path.empty()) {
                        FileWriter::append(ReportsFolder::fileOf(deviceId_), sent->batch.text + "\n");
                        return onTaken(sent->batch.ids);
                    }
                    Action<NetworkResponse> done{
                        this, [this, ids = sent->batch.ids](const NetworkResponse& response) {
                            onAnswer(ids, response);
                        }};
                    NetworkRequest().sendForm(baseUrl_, std::move(sent->form), done);
                }});
}

// Three outcomes: "ok" means taken, no response or a server error is tried again without counting
// as a refusal, and the rest is a refusal, even a success with another text.
void EventSender::onAnswer(const std::vector<int>& ids, const NetworkResponse& response) {
    if (response.isSuccess() && (response.answer == "ok" || response.answer == "\"ok\"")) return onTaken(ids);
    // What no collector has read isn't refused.
    if (response.responseCode == 0 || response.responseCode >= 500) return onSent(false);
    try {
        JSONNode error = JSON::parse(response.answer)["error"];
        if (!JSON::isNull(error))
            DebugConsole::log("Error sending events to server API: " + error.toString());
    } catch (const JSONError&) { // another answer says nothing
    }
    onRefused(ids);
}

void EventSender::onTaken(const std::vector<int>& ids) {
    refusals_ = 0;
    after_ = -1;
    areOthersTaken_ = true;
    // Grows back after a search: 62, 124, 248, 496, 992, where eventsInPacket of 500 is the limit
    // again.
    if (most_ < eventsInPacket) most_ *= 2;
    // isSending_ stays set until the events are deleted; otherwise the next batch would read the
    // same ones again.
    HardTaskManager::runHardTask([storage = storage_, ids] { storage->deleteEvents(ids); },
                                 {this, [this] { onSent(true); }});
}

void EventSender::onRefused(const std::vector<int>& ids) {
    // A refusal at full size begins a new search, so what was taken before it proves nothing.
    if (most_ >= eventsInPacket) areOthersTaken_ = false;
    if (++refusals_ < mostRefusals) return onSent(false);
    refusals_ = 0;
    if (ids.size() > 1) {
        // After three refusals 500 events become 250, then 125, 62 and so on down to 1.
        most_ = int(ids.size() / 2);
    } else if (areOthersTaken_) {
        DebugConsole::log("An event is refused by the collector, and given up", LogType::Warning);
        storage_->deleteEvents(ids);
    } else {
        // The next batch begins behind this event. Once one is taken, onTaken() sets after_ back
        // to -1, and this event gets its turn again.
        after_ = ids[0]; // are the others taken?
    }
    onSent(false);
}

void EventSender::onSent(bool success) {
    isSending_ = false;
    if (success) {
        onSomeEventsSent.raise();
        checkSending(false);
    } else {
        StepletRunner::immortalInstance()->delayedCall({this, [this] { checkSending(false); }},
                                                       pauseAfterFailedSend, true);
    }
}

void EventSender::finish() {
    if (ReportsFolder::path.empty()) return;
    // Read and written within this call, in one batch of any size, as the run is about to end.
    auto events = storage_->getEvents(std::numeric_limits<int>::max());
    if (events.empty()) return;
    Batch batch = makeBatch(events, deviceId_, version_);
    FileWriter::append(ReportsFolder::fileOf(deviceId_), batch.text + "\n");
    storage_->deleteEvents(batch.ids);
}

}
