// "ImageSelectUI(hut)": the player chooses how it looks, and that is built. "ImageSelectUI(hut,true)" shows how.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"
#include "lobby/objects/AbstractIsoStaticObject.h"

namespace game {

class SequencerCommandImageSelectUI : public SequencerCommand {
public:
    bool isPlayerAwaited() const override { return true; }
    static void describe(Describe<SequencerCommandImageSelectUI>&);

protected:
    void play(const Value&) override;

private:
    Steplet wait(Ref<AbstractIsoStaticObject> object);
};

}
