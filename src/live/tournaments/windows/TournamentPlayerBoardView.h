// One of the people on the board: place, face, name and points. Whoever has none yet has no place either.
#pragma once

#include "engine/ui/Label.h"
#include "live/tournaments/core/TournamentTeamStatController.h"

namespace game {

class TournamentPlayerBoardView : public Scriptlet {
public:
    static constexpr size_t longestName = 13; // letters

    Ref<Label> playerName, playerNameGold, playerPlace, scores;
    Ref<SceneNode> playerAvatarParent;
    std::vector<Ref<SceneNode>> bestPlaces; // in place of the number
    Ref<SceneNode> place10right;            // beside the numbers up to 10
    std::vector<Ref<SceneNode>> counted;    // pictures of the points: few, more, and those of the best

    void initFields(const TournamentTeamStatController::TeamStat& person, int index);
    static void describe(Describe<TournamentPlayerBoardView>&);
};

}
