#pragma once

#include "core/util/IInjectableOf.h"
#include "engine/ui/Label.h"
#include "live/tournaments/core/RuxaBaseTournamentController.h"

namespace game {

// Says in a level what a win brings now for a tournament. Levels that don't count have none.
class TournamentLevelSign : public Scriptlet, public IInjectableOf<Ref<BaseTournamentController>> {
public:
    Ref<SceneNode> look;
    Ref<Label> amount;
    std::vector<Ref<SceneNode>> cups; // by the tries that failed before; may be empty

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
