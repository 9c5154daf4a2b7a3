// Asks the asset server, once the lobby is there, whether a newer version of the game is out. The answer is kept: the next
// start shows it, and lets nobody past it who is online. Without a store there is nothing to ask.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class UpdateChecker : public Scriptlet, public virtual IStartService {
public:
    enum class CheckerState { Idle, GettingInfo, ToBeAborted };

    // Seconds between two questions to the server while the player is asked.
    static constexpr double retryInterval = 10;

    static bool isUpdateRequired(); // as far as this device knows
    // Until the player agrees; then the store opens. Or until the server says that there is no newer version after all.
    static Steplet askForUpdate();
    static void openStore();

    void startChecking(); // refused while one runs
    void abortChecking();
    CheckerState state() const { return state_; }

    void make() override { startChecking(); }
    static void describe(Describe<UpdateChecker>&);

private:
    Steplet check();

    CheckerState state_ = CheckerState::Idle;
};

}
