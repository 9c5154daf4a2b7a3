// Says which swap a bot makes next. BotPlayer makes it, by touches as any player does.
#pragma once

#include "level/session/FMInGameCycleController.h"

namespace game {

class BotPlayerGridInputController : public Scriptlet {
public:
    bool isThrowExceptionOnHoleyGrid = false; // a board at rest with a gap is an error
    float randomStepChance = 0;               // of a move that isn't the best

    virtual void init(Ref<FMInGameCycleController> session);
    // Asked in each frame while the board is at rest. None: it still thinks, or there is no swap.
    virtual std::optional<ShuffleDescription> computeShuffle() = 0;
    static void describe(Describe<BotPlayerGridInputController>&);

protected:
    Ref<FMInGameCycleController> inGameCycleController;

private:
    void onStartStep();
};

}
