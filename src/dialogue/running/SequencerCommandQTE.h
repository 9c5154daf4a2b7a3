// "QTE(0,2,caught,true)": shows a sign. Whoever presses its button within so many seconds gives the variable that value,
// and the conversation goes on.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"

namespace game {

class SequencerCommandQTE : public ExtendedSequencerCommand {
public:
    void onFrame() override;
    void onDestroy() override;
    static void describe(Describe<SequencerCommandQTE>&);

protected:
    void play(const Value&) override;
    void makeFastForward() override { stop(); }
    void forceComplete() override { stop(); }

private:
    double end_ = 0; // of the DialogueTime
    std::string button_;
};

}
