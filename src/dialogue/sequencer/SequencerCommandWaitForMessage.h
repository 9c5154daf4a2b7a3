#pragma once

#include "dialogue/sequencer/SequencerCommand.h"

namespace game {

// "WaitForMessage(landed)": until somebody sends that one.
class SequencerCommandWaitForMessage : public ExtendedSequencerCommand {
public:
    void onDestroy() override;
    static void describe(Describe<SequencerCommandWaitForMessage>&);

protected:
    void play(const Value&) override;
    void makeFastForward() override { stop(); }
    void forceComplete() override { stop(); }

private:
    void onMessage(const std::string& text);
};

}
