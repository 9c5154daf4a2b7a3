// Uses the boosts that the player took along into the level, one after another, once the board first rests. Nobody can
// touch the board meanwhile. They are paid for with the first move: who leaves before keeps them.
#pragma once

#include "data/entities/UDModification.h"
#include "level/board/AbstractInGameCycleController.h"

namespace game {

class StartBoostersQueueController : public Scriptlet {
public:
    double boostUsingStartDelay = 0.5, delay = 0.4; // seconds before the first, and after each

    void init(Ref<AbstractInGameCycleController> session, std::vector<std::string> boosts);

    static void describe(Describe<StartBoostersQueueController>&);

private:
    void onStartStep();
    Steplet useAll();
    bool spend(const std::string& boost); // false when there is none
    void pay();

    Ref<AbstractInGameCycleController> session_;
    std::vector<std::string> boosts_;
    UDModifications unpaid_;
};

}
