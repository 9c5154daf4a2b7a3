// Directions that change the state of quests.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"

namespace game {

// "MakeQuest(campfire)": pays for it, if that can be done now.
class SequencerCommandMakeQuest : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandMakeQuest>&);

protected:
    void play(const Value&) override;
};

// "AbandonQuest(campfire)": it is over.
class SequencerCommandAbandonQuest : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandAbandonQuest>&);

protected:
    void play(const Value&) override;
};

}
