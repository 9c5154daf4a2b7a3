// Commands for the camera of a scene that isn't the island: that one has commands of its own.
#pragma once

#include "dialogue/sequencer/SequencerCamera.h"
#include "dialogue/sequencer/TransitionCommand.h"

namespace game {

// "Camera(Closeup,speaker,1)": sees the subject from that angle; see SequencerCamera.
class SequencerCommandCamera : public TransitionCommand {
public:
    static void describe(Describe<SequencerCommandCamera>&);

protected:
    void play(const Value&) override;
    void show(float share) override;
    virtual bool follows() const { return false; } // the subject may move

private:
    Ref<SceneNode> subject_;
    SequencerCamera::Pose from_, to_;
};

class SequencerCommandLiveCamera : public SequencerCommandCamera {
public:
    static void describe(Describe<SequencerCommandLiveCamera>&);

protected:
    bool follows() const override { return true; }
};

// "Zoom2D(door,4,1)": over the subject, with half the height that is seen.
class SequencerCommandZoom2D : public TransitionCommand {
public:
    static void describe(Describe<SequencerCommandZoom2D>&);

protected:
    void play(const Value&) override;
    void show(float share) override;

private:
    SequencerCamera::Pose from_, to_;
};

// "SwitchCamera(SecondCamera)": the node's camera is the one from now on.
class SequencerCommandSwitchCamera : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandSwitchCamera>&);

protected:
    void play(const Value&) override;
};

}
