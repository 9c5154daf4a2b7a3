// Whoever is free goes to the island's bar while the event runs: one of the barks "during juiceBar", once a visit.
#pragma once

#include "lobby/life/IdleScenarioItem.h"

namespace game {

class JuiceBarIdleScenario : public IdleScenarioItem {
public:
    JuiceBarIdleScenario() {
        barkEvent = "juiceBar";
        varRequired = false;
    }
    bool isRemovable() const override { return true; }

    void onStart() override {} // the event puts it into the queue
    static void describe(Describe<JuiceBarIdleScenario>&);

protected:
    bool hasCome() const override { return true; }
    bool isAnswered() const override { return false; }
    void answer() const override {}
};

}
