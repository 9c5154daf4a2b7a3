/*
 * Stores the ids of each line as it is spoken, and -1 for both when the conversation ends, so that
 * only a run that stopped in the middle leaves a line to watch. onCreate() reads them before this
 * run overwrites them. For the watched line the trace is collected by frame, and onFrame() counts
 * how long its commands take.
 */
#include "dialogue/running/FreezeConversationLogger.h"

#include "core/log/DebugConsole.h"
#include "dialogue/lines/ConversationTrace.h"
#include "dialogue/sequencer/Sequencer.h"
#include "engine/base/Text.h"
#include "engine/device/Prefs.h"
#include "engine/scene/Time.h"

namespace game {

namespace {

constexpr const char *conversationKey = "FCL_LastConversationID", *entryKey = "FCL_LastEntryID";

}

DESCRIBE(FreezeConversationLogger) { d.base<Scriptlet>(); }

void FreezeConversationLogger::onCreate() {
    lastConversationId_ = Prefs::getInt(conversationKey, -1);
    lastEntryId_ = Prefs::getInt(entryKey, -1);
}

void FreezeConversationLogger::save(int conversationId, int entryId) {
    Prefs::setInt(conversationKey, conversationId);
    Prefs::setInt(entryKey, entryId);
    Prefs::save();
}

void FreezeConversationLogger::onLine(const std::shared_ptr<Subtitle>& subtitle, Ref<Sequencer> sequencer) {
    auto& entry = *subtitle->dialogueEntry;
    save(entry.conversationID, entry.id);
    hanging_ = 0;
    bool isWatched = entry.conversationID == lastConversationId_ && entry.id == lastEntryId_;
    // Changes only when the watch begins or ends, so the trace is neither listened to twice nor
    // removed for nothing.
    if (isWatched == bool(watched_)) return;
    watched_ = isWatched ? subtitle : nullptr;
    sequencer_ = std::move(sequencer);
    if (isWatched)
        listen(ConversationTrace::logged, {this, &FreezeConversationLogger::log});
    else
        ConversationTrace::logged.remove({this, &FreezeConversationLogger::log});
}

void FreezeConversationLogger::onConversationEnded() {
    save(-1, -1);
    watched_ = nullptr;
    logs_.clear();
    ConversationTrace::logged.remove({this, &FreezeConversationLogger::log});
}

void FreezeConversationLogger::log(const std::string& message) {
    // A new frame first folds the two finished ones before it, if they are equal. With "A" logged
    // in frames 10, 11 and 12, the first message of 12 drops 11 and counts one repeat on 10.
    if (logs_.empty() || logs_.back().firstFrameNumber != Time::frame()) {
        size_t count = logs_.size();
        if (count > 1 && logs_[count - 1].messages == logs_[count - 2].messages) {
            logs_.pop_back();
            ++logs_.back().numberOfConsecutiveRepeats;
        }
        logs_.push_back({.firstFrameNumber = Time::frame()});
    }
    logs_.back().messages.push_back(message);
}

void FreezeConversationLogger::onFrame() {
    if (!watched_ || !sequencer_) return;
    bool isHanging = !sequencer_->areCurrentEntryCommandsDone() && !sequencer_->isPlayerAwaited();
    // Falls back to 0 as soon as the commands are done or the player is awaited, so short waits
    // don't add up.
    hanging_ = isHanging ? hanging_ + Time::unscaledDelta() : 0;
    if (hanging_ >= patience) onTimeOut();
}

void FreezeConversationLogger::onTimeOut() {
    std::string text = "DialogueEntry is unusually long, " + watched_->debugEntryInfo;
    for (auto& frame : logs_)
        text += Text::format("\n{0} x {1}", frame.numberOfConsecutiveRepeats + 1,
                             Text::join(frame.messages, ", "));
    DebugConsole::log(text, LogType::Error);
    // Another full 15 seconds must pass before the next report, should the commands still not be
    // done.
    hanging_ = 0;
    sequencer_->endCurrentEntryCommands();
}

}
