// The chests of a tournament, which a group fills together: each has a reward at some score. They are paid one after another.
#pragma once

#include "live/tournaments/core/Tournament.h"

namespace game {

class TournamentControllerWithSubTargets;

class TournamentSubTargetsController {
public:
    explicit TournamentSubTargetsController(TournamentControllerWithSubTargets& controller)
        : controller(controller) {}
    virtual ~TournamentSubTargetsController() = default;

    void updateTeamTargets(const JSONNode& data);
    bool subTargetsInited() const { return isInited_; } // all their products are there
    const std::vector<AwardSettings>& teamTargetsAwardSettings() const { return teamTargets_; }

    int currentTeamTarget() const; // counted from 0
    void setCurrentTeamTarget(int number);
    void goToNextTeamTarget() { setCurrentTeamTarget(currentTeamTarget() + 1); }
    bool teamTargetsCompleted() const { return currentTeamTarget() >= int(teamTargets_.size()); }

    int getSubTargetScores(int index) const; // 0: there is none
    int currentSubTarget() const { return getSubTargetScores(currentTeamTarget()); }
    virtual int collected() const; // what counts for them
    int restOfCurrentSubTarget() const { return currentSubTarget() - collected(); }
    bool checkSubTargetsReward() const; // one is full and not paid yet
    virtual int contribution() const;   // of the player, to the present one
    std::shared_ptr<ProductModel> getAwardProduct() const { return getAwardProduct(currentTeamTarget()); }
    std::shared_ptr<ProductModel> getAwardProduct(int index) const;

    float getTeamTargetsProgress() const; // of all of them, from 0 to 1
    float getPrevStepProgress() const;
    std::string teamTargetsProgressText() const { return teamTargetsProgressText(currentTeamTarget()); }
    std::string teamTargetsProgressText(int index) const;

protected:
    TournamentControllerWithSubTargets& controller;

private:
    std::vector<AwardSettings> teamTargets_;
    bool isInited_ = true;
};

}
