// Frees a conversation that hangs. Which line is on the screen is remembered on the device; when a later run of the game
// reaches the one at which the last run ended, it is watched: if its commands take too long, the log tells what went on,
// and they are ended.
//
// Only what the game does counts, never how long a player reads, types or thinks.
#pragma once

#include "dialogue/lines/Subtitle.h"
#include "engine/base/Event.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class Sequencer;

class FreezeConversationLogger : public Scriptlet {
public:
    static constexpr double patience = 15; // seconds of real time

    struct FrameLogs { // what conversations did in a frame
        long firstFrameNumber = 0;
        int numberOfConsecutiveRepeats = 0; // frames after it in which the same happened
        std::vector<std::string> messages = {};
    };

    void onLine(const std::shared_ptr<Subtitle>& subtitle, Ref<Sequencer> sequencer);
    void onConversationEnded();
    const std::vector<FrameLogs>& logs() const { return logs_; }

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<FreezeConversationLogger>&);

private:
    void save(int conversationId, int entryId);
    void log(const std::string& message);
    void onTimeOut();

    int lastConversationId_ = -1, lastEntryId_ = -1; // at the end of the last run
    std::shared_ptr<Subtitle> watched_;              // null while the line is another one
    Ref<Sequencer> sequencer_;
    double hanging_ = 0; // seconds
    std::vector<FrameLogs> logs_;
};

}
