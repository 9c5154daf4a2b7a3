// The Surf Cup: a level brings the more points the sooner it is won, and one won at the first try a gold medal, too. The
// chests open with the player's own medals.
#pragma once

#include "live/tournaments/core/TournamentControllerWithSubTargets.h"

namespace game {

class AttemptTournamentController : public TournamentControllerWithSubTargets {
public:
    // By the tries that failed before. The last one holds for all later ones.
    static constexpr std::array attemptScores{100, 70, 50, 30};

    int goldMedals() const;
    void addGoldMedal() { setGoldMedals(goldMedals() + 1); }
    void setGoldMedals(int medals);
    int attempt() const; // tries since the last win, up to 4
    void setAttempt(int attempt);

    std::string getPreLoseInfoPopup() const override;
    void openIntroduction(Action<> done) override;
    static void describe(Describe<AttemptTournamentController>&);

protected:
    std::shared_ptr<TournamentInGameController> newInGameController() override;
    std::unique_ptr<TournamentSubTargetsController> newSubTargets() override;
    std::string showPreLosePref() const override { return "_AttemptTourShowPrelose"; }
    bool firstScoresCount() const override { return false; }
};

}
