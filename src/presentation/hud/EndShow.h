// What the player sees of the show at the end of a won level, beside the bonuses that go off: the moves that are left fly
// to the board as sparks and become bonuses there, and after the last blast confetti falls over it.
#pragma once

#include "level/session/FMInGameCycleController.h"
#include "presentation/looks/BoardEffects.h"

namespace game {

class EndShow : public Scriptlet {
public:
    Ref<SceneNode> counter; // of the moves

    void show(const FMInGameCycleController& session);

    static void describe(Describe<EndShow>&);

private:
    void sendSpark(Vec3 to, double seconds);
    void dropConfetti();

    BoardEffects effects_{nullptr};
    int note_ = 0; // of the last bonus that came; each is heard one higher
};

}
