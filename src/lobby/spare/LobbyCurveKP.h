// A point that a dotted path runs through. Its neighbours make a chain; buildCurve lays the dots from its end to its start.
#pragma once

#include "engine/draw/IsoObject.h"
#include "engine/scene/SceneNode.h"
#include "lobby/spare/LobbyCurveSpline.h"

namespace game {

class LobbyCurveKP : public Scriptlet {
public:
    Ref<LobbyCurveKP> prevPoint, nextPoint;
    Ref<IsoObject> originalChain; // what each dot is a copy of; that of the last point counts
    bool stillShowInPlayMode = false;
    PlaneType planeChange = PlaneType::NONE;

    struct Dot {
        Ref<IsoObject> object;
        PlaneType plane;
    };
    std::vector<Dot> buildCurve(); // whoever calls it removes the dots of an earlier one

    Ref<LobbyCurveKP> createNewKeyPoint(); // for those who build a scene: one more, after this one

    static void describe(Describe<LobbyCurveKP>&);
};

}
