// "BuildObject(fireplace,restored)": builds that, with its own time or that of a third argument. What is there soon is
// waited for; a build of a minute only begins here.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"
#include "lobby/objects/AbstractIsoStaticObject.h"

namespace game {

class SequencerCommandBuildObject : public ExtendedSequencerCommand {
public:
    static void describe(Describe<SequencerCommandBuildObject>&);

protected:
    void play(const Value&) override;
    Ref<AbstractIsoStaticObject> thing() const;
    // False when there is nothing to wait for.
    static bool build(const Ref<AbstractIsoStaticObject>& object, const std::string& state,
                      float duration = -1);
    static bool isBuiltSoon(const Ref<AbstractIsoStaticObject>& object); // and isn't there yet

private:
    Steplet wait(Ref<AbstractIsoStaticObject> object);
};

}
