// Plays what happens along with the lines of a conversation:
//
//   "CameraTo(pier); Sound(gull)@0.5; Delay(1)@landed"
//
// A command starts at its time or message. One that takes time is a SequencerCommand; a line is done when the commands
// that belong to it are. When another scene is loaded, all that goes on is broken off.
#pragma once

#include "dialogue/IsoActionSequence.h"
#include "dialogue/sequencer/SequencerCamera.h"
#include "dialogue/sequencer/SequencerCommand.h"
#include "dialogue/sequencer/SequencerCommandInfo.h"

namespace game {

class Sequencer : public Scriptlet {
public:
    static constexpr double instantThreshold = 0.001; // seconds

    std::string entrytag;                          // of the present line
    bool disableInternalSequencerCommands = false; // only SequencerCommands count
    Event<> finishedSequenceHandler; // each frame, until somebody plays the next line or closes the sequencer

    // Each command that starts, as "Sound(gull)"; without an object when it is over at once.
    static inline Event<Ref<SequencerCommand>, std::string> onActiveCommandChanged;

    void close(); // it is gone a second later
    void setParticipants(Ref<SceneNode> speaker, Ref<SceneNode> listener);
    // Commands of earlier lines go on: they end by themselves, or hold a later line back.
    void playSequence(const std::vector<IsoActionSequence>& actionSequences, const std::string& sequence,
                      bool informParticipants, const std::string& entryInfo);
    void playCommand(SequencerCommandInfo command, const std::string& entryInfo);

    bool areCurrentEntryCommandsDone() const;
    bool isPlayerAwaited() const;
    void endCurrentEntryCommands(); // those that hang
    void makeFastForward();
    void forceComplete(); // at once, also what was to start later
    void pauseSequencer();
    void resumeSequencer();
    // To all sequencers, and to commands that wait for one.
    static void message(const std::string& text) { messageSent.raise(text); }
    static inline Event<std::string> messageSent;

    SequencerCamera& camera() { return camera_; }
    Ref<SceneNode> speaker() const { return speaker_; }
    Ref<SceneNode> listener() const { return listener_; }

    void onEnable() override;
    void onFrame() override;
    void onDisable() override;
    void onDestroy() override { camera_.release(); }
    static void describe(Describe<Sequencer>&);

private:
    struct Queued {
        SequencerCommandInfo command;
        double startTime; // infinite when it waits for a message
        std::string entryInfo;
    };

    void activateCommand(const Queued& queued);
    // Starts all that fit, after taking them out of the queue: what they start themselves may change it.
    template<class Fits> void activateQueued(const Fits& fits, bool latestFirst = false);
    void checkActiveCommands();
    void breakOff();
    void onMessage(const std::string& text);
    void informParticipants(const std::string& message) const;
    Steplet sendLater(std::string message, double seconds);
    // Of the present line, still playing, and able to be hurried.
    template<class Do> void eachExtended(bool ofPresentLineOnly, const Do& change) const;

    std::vector<Queued> queuedCommands_;
    std::vector<Ref<SequencerCommand>> activeCommands_;
    std::vector<std::string> keptMessages_; // that came while the game stood still
    SequencerCamera camera_;
    int framesClosed_ = 0;
    Ref<SceneNode> speaker_, listener_;
    bool informsParticipants_ = false, isPaused_ = false, isClosed_ = false;
};

}
