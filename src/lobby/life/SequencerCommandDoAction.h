// "DoAction": a person of the island does what an action sequence says, which code gives along. The command is over when
// they have done all of it.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"
#include "lobby/objects/IsoAlive.h"

namespace game {

class SequencerCommandDoAction : public ExtendedSequencerCommand {
public:
    std::string getDebugInfo() const override;
    static void describe(Describe<SequencerCommandDoAction>&);

protected:
    void play(const Value& customParam) override;
    void perform(IsoActionSequence sequence);
    Ref<IsoAlive> character() const { return character_; }
    void makeFastForward() override;
    void forceComplete() override;

private:
    void onDone();

    IsoActionSequence actionSequence_;
    Ref<IsoAlive> character_;
};

}
