// Commands for the clouds over what the story has yet to open.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"
#include "lobby/fog/QuestDependantFogOfWar.h"

namespace game {

// "FogOfWar(disable,fog_garden,2)": the fog of that name drifts off in two seconds. Nobody waits for it.
class SequencerCommandFogOfWar : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandFogOfWar>&);

protected:
    void play(const Value&) override;
};

// "LiftFog(fog_garden)": the view turns to it, the wind takes it away, and then it is quiet for a moment.
class SequencerCommandLiftFog : public ExtendedSequencerCommand {
public:
    static void describe(Describe<SequencerCommandLiftFog>&);

protected:
    void play(const Value&) override;
    void forceComplete() override;

private:
    Steplet lift(Ref<QuestDependantFogOfWar> fog);
    Steplet pass(double seconds);
};

}
