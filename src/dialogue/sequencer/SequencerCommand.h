// A command of a cut-scene that takes time: a component that the Sequencer adds to its node, and that ends itself with
// stop(). SequencerCommandGull serves the command "Gull", in content/story/ "[gull 2]"; nobody lists them.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class Sequencer;

class SequencerCommand : public Scriptlet {
public:
    std::string endMessage; // sent when the command is over
    int entriesRemains = 0; // lines of the conversation that it still outlives
    std::string fromEntryInfo;

    Event<Ref<SequencerCommand>> onCommandStarted, onCommandFinished;

    // `customParam` is what code gives along: the action sequence of "DoAction".
    void initialize(Ref<Sequencer> sequencer, int durationEntries, const std::string& endMessage,
                    const std::vector<std::string>& parameters, const Value& customParam,
                    const std::string& fromEntryInfo);
    void stop();
    bool isPlaying() const { return isPlaying_; }
    virtual bool isPlayerAwaited() const { return false; } // it ends when the player has done something

    const std::vector<std::string>& parameters() const { return parameters_; }
    std::string getParameter(size_t index, const std::string& otherwise = {}) const;
    float getParameterAsFloat(size_t index, float otherwise = 0) const;
    int getParameterAsInt(size_t index, int otherwise = 0) const;
    bool getParameterAsBool(size_t index, bool otherwise = false) const;
    // "speaker", "listener" or the name of a node.
    Ref<SceneNode> getSubject(const std::string& specifier, Ref<SceneNode> otherwise = {}) const;

    static void describe(Describe<SequencerCommand>&);

protected:
    // What the command does. One that stops in here takes no time at all.
    virtual void play(const Value& customParam) = 0;

    Ref<Sequencer> sequencer_;

private:
    std::vector<std::string> parameters_;
    bool isPlaying_ = false;
};

// One that can be hurried, finished at once and paused. Override what it can.
class ExtendedSequencerCommand : public SequencerCommand {
public:
    void startFastForward();
    void startForceCompletion();
    void pauseCommand();
    void resumeCommand();
    virtual std::string getDebugInfo() const;

    static void describe(Describe<ExtendedSequencerCommand>&);

protected:
    virtual void makeFastForward() {}
    virtual void forceComplete() {} // leaves things as they would be in the end, and stops
    virtual void pauseAction() {}
    virtual void resumeAction() {}

    bool isFastForwarding_ = false, isForceCompleting_ = false, isPaused_ = false;
};

}
