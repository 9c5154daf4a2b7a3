// "ShowAlert(3)": shows what the variable "Alert" holds, for so many seconds or as long as reading takes.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"

namespace game {

class SequencerCommandShowAlert : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandShowAlert>&);

protected:
    void play(const Value&) override;
};

}
