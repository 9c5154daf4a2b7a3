// Hands the tournament of a bundle to all that this brings into the lobby's queue.
#pragma once

#include "live/spare/AbstractTournamentIdleScenario.h"

namespace game {

class TournamentIdleScenarioContainer : public Scriptlet,
                                        public IInjectableOf<Ref<BaseTournamentController>> {
public:
    std::vector<Ref<AbstractTournamentIdleScenario>> scenarios;

    void inject(Ref<BaseTournamentController> controller) override {
        for (auto& scenario : scenarios) scenario->inject(controller);
    }
    static void describe(Describe<TournamentIdleScenarioContainer>&);
};

}
