// Commands for whoever has an Animator or a skeleton, on their node or below it.
#pragma once

#include "dialogue/sequencer/TransitionCommand.h"
#include "engine/motion/Animator.h"

namespace game {

// "AnimatorFloat(speed,3,speaker,0.5)"
class SequencerCommandAnimatorFloat : public TransitionCommand {
public:
    static void describe(Describe<SequencerCommandAnimatorFloat>&);

protected:
    void play(const Value&) override;
    void show(float share) override;

private:
    Ref<Animator> animator_;
    float from_ = 0;
};

// "AnimatorLayer(1,0,speaker,0.5)": the layer's weight.
class SequencerCommandAnimatorLayer : public TransitionCommand {
public:
    static void describe(Describe<SequencerCommandAnimatorLayer>&);

protected:
    void play(const Value&) override;
    void show(float share) override;

private:
    Ref<Animator> animator_;
    int layer_ = 0;
};

// "AnimatorPlayWait(wave,speaker)": until that state has been played.
class SequencerCommandAnimatorPlayWait : public TransitionCommand {
public:
    static constexpr double maxDurationToWaitForStateStart = 1; // seconds
    static void describe(Describe<SequencerCommandAnimatorPlayWait>&);

protected:
    void play(const Value&) override;
    void show(float) override {}
    void makeFastForward() override { stop(); }
    void forceComplete() override { stop(); }

private:
    Steplet wait(Ref<Animator> animator, int state);
};

// "Animation(wave,speaker,nod)": moves of a skeleton, one after the other.
class SequencerCommandAnimation : public TransitionCommand {
public:
    static void describe(Describe<SequencerCommandAnimation>&);

protected:
    void play(const Value&) override;
    void show(float) override {}
    void makeFastForward() override { stop(); }
    void forceComplete() override { stop(); }

private:
    Steplet playAll(Ref<SceneNode> subject);
};

}
