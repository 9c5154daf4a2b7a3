// "StartInGame()": the conversation is over, and the player's next level begins, unless the stars suffice for a task. With
// "false" its goals are shown first.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"

namespace game {

class SequencerCommandStartInGame : public SequencerCommand {
public:
    static constexpr const char* lastLevelPref = "LastSequencerCommandStartIngmaeLevel";
    static void describe(Describe<SequencerCommandStartInGame>&);

protected:
    void play(const Value&) override;
};

}
