// Plays what happens along with the lines of a conversation:
//
//   "CameraTo(pier); Sound(gull)@0.5; Wait(1)@Message(landed)"
//
// A command starts at its time or message. One that takes time is a SequencerCommand; a line is done when the commands
// that belong to it are.
#pragma once

#include "story/dialogue/IsoActionSequence.h"
#include "story/dialogue/sequencer/SequencerCommand.h"

namespace game {

class Sequencer : public Scriptlet {
public:
    std::string entrytag;            // of the present line
    Event<> finishedSequenceHandler; // each frame, until somebody plays the next line or closes the sequencer
    static inline Event<Ref<SequencerCommand>, std::string> onActiveCommandChanged;

    void open();
    void close();  // and is gone a second later
    void stop() {} // commands outlive the line that started them
    void setParticipants(Ref<SceneNode> speaker, Ref<SceneNode> listener);
    void playSequence(const std::vector<IsoActionSequence>& actionSequences, const std::string& sequence,
                      bool informParticipants, bool destroyWhenDone, const std::string& entryInfo);
    void playSequence(const std::string& sequence, Ref<SceneNode> speaker, Ref<SceneNode> listener,
                      bool informParticipants, bool destroyWhenDone, const std::string& entryInfo);

    bool areCurrentEntryCommandsDone() const;
    void makeFastForward();
    void forceComplete();
    void pauseSequencer();
    void resumeSequencer();
    static void message(const std::string& text); // to all sequencers

    Ref<SceneNode> speaker() const { return speaker_; }
    Ref<SceneNode> listener() const { return listener_; }

    static void describe(Describe<Sequencer>&);

private:
    Ref<SceneNode> speaker_, listener_;
};

}
