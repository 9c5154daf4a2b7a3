// "ShowTutorial(looks)": the lesson Tutorials/looks. Nobody waits for its end.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"

namespace game {

class SequencerCommandShowTutorial : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandShowTutorial>&);

protected:
    void play(const Value&) override;
};

}
