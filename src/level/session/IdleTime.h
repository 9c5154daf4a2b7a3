// What happens while the player thinks: after some seconds a move lights up, and a breath shows how gravity runs.
#pragma once

#include "engine/base/Lock.h"
#include "level/board/AbstractInGameCycleController.h"

namespace game {

class IdleTime : public Scriptlet {
public:
    double hintDelay = 5, windAnimDelay = 3; // seconds
    double windWaitTime = 0.1;               // from one position to the next

    void init(Ref<AbstractInGameCycleController> session) { session_ = std::move(session); }
    void count(bool isIdle);  // in every frame of the play
    void playWindAnimation(); // where the level wants it

    Event<bool> hintDue;                                     // a move should be shown, or hidden
    [[nodiscard]] Lock lockHints() { return hints_.lock(); } // the player is told something else

    static void describe(Describe<IdleTime>&);

private:
    Steplet blowWind();

    Ref<AbstractInGameCycleController> session_;
    Lockable hints_;
    double idleTime_ = 0, calmTime_ = 0;
    bool isHintShown_ = false;
};

}
