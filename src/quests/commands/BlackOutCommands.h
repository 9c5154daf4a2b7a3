// Directions that darken the screen.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"
#include "quests/commands/CircleBlackOutController.h"
#include "quests/commands/RectangleBlackOutController.h"

namespace game {

// "CircleBlackOut(true,hut)": all but a circle around the hut goes dark, and then that too. "CircleBlackOut(false,pier)":
// it opens again. What the player has just earned is counted first, as its signs would stand in the dark.
class SequencerCommandCircleBlackOut : public ExtendedSequencerCommand {
public:
    static void describe(Describe<SequencerCommandCircleBlackOut>&);

protected:
    void play(const Value&) override;
    void makeFastForward() override { forceComplete(); }
    void forceComplete() override;

private:
    Steplet close(Ref<SceneNode> target);
    void onOpened();

    Steplet closing_;

    static inline Ref<CircleBlackOutController> activeBlackOut_; // the one on the screen
};

// "RectangleBlackOut(FullCycle)": dark for a moment. "Forward" stays dark until "Reverse". With "FullCycle,true,1" it only
// clears, after a second.
class SequencerCommandRectangleBlackOut : public ExtendedSequencerCommand {
public:
    static void describe(Describe<SequencerCommandRectangleBlackOut>&);

protected:
    void play(const Value&) override;
    void makeFastForward() override { forceComplete(); }
    void forceComplete() override;

private:
    Ref<RectangleBlackOutController> blackOut_;
};

}
