// "SetPortrait(ilka,pic=3)": the mood that she has from now on in lines that say none; "default" ends that.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"

namespace game {

class SequencerCommandSetPortrait : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandSetPortrait>&);

protected:
    void play(const Value&) override;
};

}
