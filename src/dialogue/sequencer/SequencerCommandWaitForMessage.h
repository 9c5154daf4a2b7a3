// "WaitForMessage(landed)": until somebody sends that one.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"

namespace game {

class SequencerCommandWaitForMessage : public ExtendedSequencerCommand {
public:
    static void describe(Describe<SequencerCommandWaitForMessage>&);

protected:
    void play(const Value&) override;
    // When hurried or completed it ends although the message has not come, so what follows cannot
    // count on the message having been sent.
    void makeFastForward() override { stop(); }
    void forceComplete() override { stop(); }

private:
    void onMessage(const std::string& text);
};

}
