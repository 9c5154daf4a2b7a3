// The group in which the player competes: twenty people, the best first.
#pragma once

#include "core/json/JSONNode.h"

namespace game {

class TournamentTeamStatController {
public:
    struct TeamStat {
        std::string gameName, photo, league;
        int score = 0;
        bool thisPlayer = false, goldenTicket = false;
        bool operator==(const TeamStat&) const = default;
    };

    void updateTeamStat(const JSONNode& data); // the server's; what is no object changes nothing

    int teamScores() const { return teamScores_; } // of all, the player included
    int myPlace() const { return myPlace_; }       // from 1 on; 0: not known yet
    int myScore() const { return myScores_; }
    int myScoresInTeamTarget(int targetScores) const { return std::min(myScores_, targetScores); }
    const std::vector<TeamStat>& teamStat() const { return members_; }
    const std::string& teamId() const { return teamId_; }
    const std::string& groupId() const { return groupId_; }

private:
    std::vector<TeamStat> members_;
    std::string teamId_, groupId_;
    int teamScores_ = 0, myPlace_ = 0, myScores_ = 0;
};

}
