// A component that does one thing that takes time. The caller yields execute() from a routine of its own.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class AbstractAsyncAction : public Scriptlet {
public:
    virtual Steplet execute() = 0;

    static void describe(Describe<AbstractAsyncAction>& d);
};

}
