// Teaches how the looks of things are changed.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"

namespace game {

class SequencerCommandStartSelectUIChangeTutorial : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandStartSelectUIChangeTutorial>&);

protected:
    void play(const Value&) override;
};

}
