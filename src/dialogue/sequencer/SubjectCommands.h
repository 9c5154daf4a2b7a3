// Commands that move something of the scene. They take the place of the Sequencer's own ones when a time is given.
#pragma once

#include "dialogue/sequencer/TransitionCommand.h"
#include "engine/scene/SceneNode.h"

namespace game {

// "MoveTo(door,speaker,2)": there, and turned alike.
class SequencerCommandMoveTo : public TransitionCommand {
public:
    static void describe(Describe<SequencerCommandMoveTo>&);

protected:
    void play(const Value&) override;
    void show(float share) override;

private:
    Ref<SceneNode> subject_;
    Vec3 from_, to_;
    Quat fromRotation_, toRotation_;
};

// "LookAt(door,speaker,0.5)": turns about the upright axis, or with "allAxes" about all.
class SequencerCommandLookAt : public TransitionCommand {
public:
    static void describe(Describe<SequencerCommandLookAt>&);

protected:
    void play(const Value&) override;
    void show(float share) override;

private:
    Ref<SceneNode> subject_;
    Quat from_, to_;
};

}
