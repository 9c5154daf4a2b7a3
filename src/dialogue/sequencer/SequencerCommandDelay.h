// "Delay(1)": so many seconds pass.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"

namespace game {

class SequencerCommandDelay : public ExtendedSequencerCommand {
public:
    void onFrame() override;
    static void describe(Describe<SequencerCommandDelay>&);

protected:
    void play(const Value&) override;
    // A delay leaves nothing in the scene that must reach a final state, so hurrying and
    // completing both simply end it.
    void makeFastForward() override { stop(); }
    void forceComplete() override { stop(); }

private:
    double end_ = 0;
};

}
