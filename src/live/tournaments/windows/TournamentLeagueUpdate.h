// In which league the player goes on, after a tournament.
#pragma once

#include "live/tournaments/windows/LeaguePanel.h"
#include "live/tournaments/windows/TournamentPopup.h"

namespace game {

class TournamentLeagueUpdate : public TournamentPopup {
public:
    Ref<LeaguePanel> leaguePanel;
    Ref<Label> outcome, rule;
    std::vector<Ref<SceneNode>> upViews; // only for those who rise

    static void describe(Describe<TournamentLeagueUpdate>&);

protected:
    void show() override;
    void onHide(PopupState previous, bool isSilent) override;

private:
    Steplet unrollFlag();
};

}
