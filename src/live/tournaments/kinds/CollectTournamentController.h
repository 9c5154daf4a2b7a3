// The Orange Hunt: one colour of every level has become orange slices, and each that bursts in a won level is a point.
#pragma once

#include "live/tournaments/core/TournamentControllerWithSubTargets.h"
#include "models/ingame/InGameModelFixes.h"

namespace game {

class CollectTournamentController : public TournamentControllerWithSubTargets, public ICollectTournament {
public:
    std::string targetBlock; // the view of the slices

    std::string targetBlockView() const override;
    bool isCollected(const std::string& view) const override;
    int inGameScores() const { return inGameController() ? inGameController()->scores : 0; }
    std::string getPreLoseInfoPopup() const override;

    void onCreate() override;
    void init() override;
    static void describe(Describe<CollectTournamentController>&);

protected:
    std::shared_ptr<TournamentInGameController> newInGameController() override;
    std::string showPreLosePref() const override { return "CollectTourShowPrelose"; }
    void onSigningUpSuccess(const JSONNode& data) override;
    void updateTournamentInfo(const JSONNode& data) override;
    void resetTournament() override;

private:
    void remember() const;
};

}
