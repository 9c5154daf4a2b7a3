// "Sound(gull)": it is heard to its end, unless the player hurries on.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"

namespace game {

class SequencerCommandSound : public ExtendedSequencerCommand {
public:
    static void describe(Describe<SequencerCommandSound>&);

protected:
    void play(const Value&) override;
    void makeFastForward() override { stop(); }
    void forceComplete() override { stop(); }

private:
    Steplet hear();
};

}
