// "SetContinueMode(false)": lines don't wait for a tap, until "SetContinueMode(true)".
#pragma once

#include "dialogue/lines/DisplaySettings.h"
#include "dialogue/sequencer/SequencerCommand.h"

namespace game {

class SequencerCommandSetContinueMode : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandSetContinueMode>&);

protected:
    void play(const Value&) override;

private:
    static inline ContinueButtonMode saved_ = ContinueButtonMode::Always;
};

}
