// One of the people on the board: place, face, name, league and points.
#pragma once

#include "engine/ui/Label.h"
#include "live/tournaments/core/TournamentTeamStatController.h"
#include "live/tournaments/windows/TournamentLeaguesView.h"

namespace game {

class TournamentPlayerBoardView : public Scriptlet {
public:
    static constexpr size_t longestName = 13; // letters

    Ref<Label> playerName, playerNameGold, playerPlace, scores;
    Ref<SceneNode> playerAvatarParent;
    std::vector<Ref<SceneNode>> bestPlaces; // in place of the number
    Ref<SceneNode> place10right;            // beside the numbers up to 10
    Ref<TournamentLeaguesView> league;

    void initFields(const TournamentTeamStatController::TeamStat& person, int index);
    static void describe(Describe<TournamentPlayerBoardView>&);
};

}
