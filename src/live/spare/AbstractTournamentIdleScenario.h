// One thing that a tournament does by itself in the lobby, for a bundle that brings its own. It asks for its turn each time it
// is enabled, and runs once.
#pragma once

#include "core/util/IInjectableOf.h"
#include "live/tournaments/core/BaseTournamentController.h"
#include "lobby/scenarios/LobbyIdleScenario.h"

namespace game {

class AbstractTournamentIdleScenario : public Scriptlet,
                                       public virtual IScenarioItem,
                                       public IInjectableOf<Ref<BaseTournamentController>> {
public:
    void inject(Ref<BaseTournamentController> controller) override { controller_ = std::move(controller); }
    bool isRemovable() const override { return true; }
    virtual bool isHighPriority() const { return false; }

    void onEnable() override;
    static void describe(Describe<AbstractTournamentIdleScenario>&);

protected:
    using States = BaseTournamentController::States;

    const Ref<BaseTournamentController>& controller() const { return controller_; }
    Action<> finishExecute() {
        return {this, [this] { executionFinished.raise(this); }};
    }

private:
    Ref<BaseTournamentController> controller_;
};

}
