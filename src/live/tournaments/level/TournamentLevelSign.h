// Says in a level what a win brings now for a tournament. Levels that don't count have none.
#pragma once

#include "core/util/IInjectableOf.h"
#include "engine/ui/Label.h"
#include "live/tournaments/core/RuxaBaseTournamentController.h"
#include "live/tournaments/kinds/CupsView.h"

namespace game {

class TournamentLevelSign : public Scriptlet, public IInjectableOf<Ref<BaseTournamentController>> {
public:
    Ref<SceneNode> look;
    Ref<Label> amount;
    Ref<CupsView> cups; // may be missing

    void inject(Ref<BaseTournamentController> controller) override {
        controller_ = controller.as<RuxaBaseTournamentController>();
    }
    void onFrame() override;
    static void describe(Describe<TournamentLevelSign>&);

private:
    Ref<RuxaBaseTournamentController> controller_;
    int shown_ = -1;
};

}
