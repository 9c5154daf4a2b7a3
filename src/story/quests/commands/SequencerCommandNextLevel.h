#pragma once

#include "story/dialogue/sequencer/SequencerCommand.h"

namespace game {

// "NextLevel()": once the conversation is over, the next level is offered, or the tasks if the player has the stars for
// one.
class SequencerCommandNextLevel : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandNextLevel>&);

protected:
    void play(const Value&) override;
};

}
