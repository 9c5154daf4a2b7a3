// Brings what belongs to a tournament into a scene, as soon as that runs: its icon, its sign in the level. The blueprint
// takes the controller.
//
//   - TournamentGOFromABLoader: {eventId: "3", pathToBlueprint: {shortName: ScoopIcon, fullPath: ScoopIcon, assetBundleName: tournament.hd}}
#pragma once

#include "live/tournaments/core/BaseTournamentController.h"
#include "ui/bundles/AbstractDependedObjectLoader.h"

namespace game {

class TournamentGOFromABLoader : public AbstractDependedObjectLoader<Ref<BaseTournamentController>> {
public:
    std::string eventId; // empty: whichever runs

    void onEnable() override {
        if (autoLoad) startSteplet(loadOnceItRuns());
    }
    static void describe(Describe<TournamentGOFromABLoader>&);

protected:
    Ref<BaseTournamentController> getDependedComponent() override; // absent as long as it doesn't run

private:
    Steplet loadOnceItRuns();
};

}
