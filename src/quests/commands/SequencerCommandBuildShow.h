// "BuildShow(fountain,clean,1)": what one star buys, seen from near. The view comes to the thing, whoever is around works at it
// in a cloud of dust, then it stands there: stars fly, everybody cheers, and there is time to look. With 2 it is twice as
// much. With "itself" as a fourth argument nobody works. "BuildShow(hut,,1)": it is there already.
// With "stays" as a fifth one the view doesn't draw back, since it is about to come near again.
//
// Who hurries misses the work, never the thing.
#pragma once

#include "engine/base/Bounds.h"
#include "quests/commands/SequencerCommandBuildObject.h"

namespace game {

class SequencerCommandBuildShow : public SequencerCommandBuildObject {
public:
    static void describe(Describe<SequencerCommandBuildShow>&);

protected:
    void play(const Value&) override;
    void forceComplete() override;

private:
    Steplet show(Ref<AbstractIsoStaticObject> thing);
    Steplet comeNear(Bounds place);
    Steplet build(Ref<AbstractIsoStaticObject> thing);
    Steplet pass(double seconds); // none for who hurries
};

}
