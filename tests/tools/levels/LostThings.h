// Sees to it that nothing is lost that a goal asks for: whenever the board is at rest, all that is still to be collected
// stands there, waits in a generator, or something brings more of it.
#pragma once

#include "level/session/FMInGameCycleController.h"

namespace game {

class LostThings : public Scriptlet {
public:
    void init(Ref<FMInGameCycleController> session);

    static void describe(Describe<LostThings>&);

private:
    int countHere(const WinCondition& goal) const;
    bool comesAnew(const WinCondition& goal) const;
    void check() const; // throws an Error

    Ref<FMInGameCycleController> session_;
};

}
