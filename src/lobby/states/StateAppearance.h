// How a new look of a thing takes the place of the old one. Both views are there until it has ended; the callback then
// leaves the new one alone.
#pragma once

#include "lobby/states/StateOfISO.h"

namespace game {

class StateAppearance {
public:
    // A duration that isn't above 0 means the usual one.
    static void show(BuildType type, IsoStaticStateView& now, Ref<IsoStaticStateView> before, float duration,
                     Action<> done);
};

}
