#pragma once

#include "story/dialogue/sequencer/SequencerCommand.h"

namespace game {

// "FogOfWar(disable,fog_garden,2)": the fog of that name drifts off in two seconds. Nobody waits for it.
class SequencerCommandFogOfWar : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandFogOfWar>&);

protected:
    void play(const Value&) override;
};

}
