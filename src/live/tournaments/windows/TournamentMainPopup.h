// What a tournament is about: when it begins, on the way into a group, and later.
#pragma once

#include "live/tournaments/windows/TournamentPopup.h"
#include "ui/widgets/ProgressBarController.h"

namespace game {

class TournamentMainPopup : public TournamentPopup {
public:
    Ref<Label> about;
    std::string qualifyText;                // a key: how to get in, with the points for it
    Ref<ProgressBarController> progressBar; // on the way in
    Ref<SceneNode> leaderboardButton, playButton;

    void openLeaderboard();
    static void describe(Describe<TournamentMainPopup>&);

protected:
    void show() override;
};

}
