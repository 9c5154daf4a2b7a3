// Nobody waits for who is far away: they are off in a cloud of dust, and there in another one.
#pragma once

#include "lobby/objects/IsoAlive.h"

namespace game {

class DustyWay {
public:
    // Its first action leads to the place, which is no longer a walk then.
    static void take(IsoActionSequence& way, const IsoAlive& person, Vec2 place);
    static void raiseDust(Vec2 tile); // where somebody sees it
    static bool isSeen(Vec2 place);   // in the world
};

}
