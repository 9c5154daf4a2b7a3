// A tournament with chests on the way. The player gets into a group with the first target, which is reached alone.
#pragma once

#include "live/tournaments/core/RuxaBaseTournamentController.h"
#include "live/tournaments/core/TournamentSubTargetsController.h"

namespace game {

class TournamentControllerWithSubTargets : public RuxaBaseTournamentController {
public:
    virtual TournamentSubTargetsController& subTargets() const { return *subTargets_; }
    bool rewardIsWaiting() const { return inited() && subTargets().checkSubTargetsReward(); }
    bool hasBoardReward() const override { return is(States::Rewarding) || rewardIsWaiting(); }

    bool inited() const override {
        return RuxaBaseTournamentController::inited() && subTargets().subTargetsInited();
    }
    int targetScores() const override; // 0 in states without one
    std::shared_ptr<ProductModel> getRewardProduct() const override;
    bool getCurrentTargetReward(); // of the chest that is full: pays it once, and goes on to the next
    // What the player has given for each chest.
    int getMyScoresInMain(int number) const override {
        return getIntPref(scoresInMain + std::to_string(number), 0);
    }
    void setMyScoresInMain(int number, int value) { savePref(scoresInMain + std::to_string(number), value); }

    void openTargetInfoPopup() override { // of the next chest
        if (!subTargets().teamTargetsCompleted()) RuxaBaseTournamentController::openTargetInfoPopup();
    }

    int currentTeamTarget() const { return getIntPref(teamTarget, 0); }
    void setCurrentTeamTarget(int number) { savePref(teamTarget, number); }

    void init() override;
    void nextState() override;
    void debugChangeState(States state) override;
    static void describe(Describe<TournamentControllerWithSubTargets>&);

protected:
    virtual std::unique_ptr<TournamentSubTargetsController> newSubTargets() {
        return std::make_unique<TournamentSubTargetsController>(*this);
    }
    bool startTournament() override;
    void onSceneLoaded() override;
    void updateSubTargets(const JSONNode& data) override;
    void checkLeaderboardProgress() override;
    std::string rewardClaim() const override;
    std::string boardNews() const override {
        return rewardIsWaiting() ? rewardClaim() : RuxaBaseTournamentController::boardNews();
    }

private:
    static constexpr const char *teamTarget = "CurrentTeamTarget", *scoresInMain = "__scoresInMain";

    std::unique_ptr<TournamentSubTargetsController> subTargets_;
};

}
