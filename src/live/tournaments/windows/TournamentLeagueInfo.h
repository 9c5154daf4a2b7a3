// What leagues are, and which one is the player's.
#pragma once

#include "live/tournaments/windows/LeaguePanel.h"
#include "live/tournaments/windows/TournamentPopup.h"

namespace game {

class TournamentLeagueInfo : public TournamentPopup {
public:
    Ref<LeaguePanel> leaguePanel;

    static void describe(Describe<TournamentLeagueInfo>&);

protected:
    void show() override { leaguePanel->updateLeaguePanelView(controller()->myLeague()); }
};

}
